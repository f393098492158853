/**
 * Builds a flat catalogue of zone names from the cities grouped by region; ids follow the written
 * order from 1, so `Africa/Cairo` is 1, and inserting a city shifts all later ids.
 */
const citiesByRegion = {
  Africa: 'Cairo Casablanca Johannesburg Lagos Luanda Maputo',
  America:
    'Argentina/Buenos_Aires Bogota Caracas Chicago Denver Havana Lima Los_Angeles Mexico_City Montevideo New_York Santiago Sao_Paulo Toronto',
  Asia: 'Dubai Kathmandu Kolkata Shanghai Singapore Tokyo',
  Atlantic: 'Azores Canary',
  Australia: 'Sydney',
  Europe: 'Amsterdam Athens Berlin Istanbul Lisbon London Madrid Paris Rome',
  Pacific: 'Auckland Honolulu',
};

export const timeZones = Object.entries(citiesByRegion)
  .flatMap(([region, cities]) => cities.split(' ').map((city) => `${region}/${city}`))
  .map((nombre, index) => ({ idTimeZone: index + 1, nombre }));
