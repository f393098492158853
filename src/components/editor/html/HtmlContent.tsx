/*
 * Cleans an HTML text and renders it as native views with one fixed configuration. A text passes
 * through `cleanHtml` as a string, then through `tameDocument` as a parsed document, and is drawn
 * by the custom renderers.
 */
import RenderHTML, {
  HTMLContentModel,
  HTMLElementModel,
  isDomElement,
  type TRenderEngineConfig,
} from '@native-html/render';
import { useMemo } from 'react';
import { useWindowDimensions } from 'react-native';
import { HIDDEN_CLASS } from '../htmlVocabulary';
import { cleanHtml } from './cleanHtml';
import { classesStyles, tagsStyles } from './htmlStyles';
import { renderers } from './renderers';
import { tameDocument } from './tameDocument';

/** Without a model an element is dropped, with all its text. */
const models = (contentModel: HTMLContentModel, tagNames: string[]) =>
  Object.fromEntries(tagNames.map((tagName) => [tagName, HTMLElementModel.fromCustomModel({ tagName, contentModel })]));

/**
 * Defined once, outside the component, because new objects at each render would make the library
 * build its engine again.
 */
const engine: TRenderEngineConfig = {
  baseStyle: { fontSize: 15 },
  tagsStyles,
  classesStyles,
  ignoredDomTags: ['meta', 'head'],
  // Looks for the name anywhere in the class attribute, so it may stand among other classes.
  ignoreDomNode: (node) => isDomElement(node) && !!node.attribs.class?.includes(HIDDEN_CLASS),
  customHTMLElementModels: {
    ...models(HTMLContentModel.block, ['center', 'caption', 'details', 'summary', 'form', 'fieldset', 'legend']),
    ...models(HTMLContentModel.textual, ['font', 'inline', 'label', 'nobr']),
  },
  domVisitors: { onDocument: (document) => tameDocument(document) },
};

const list = { markerBoxStyle: { paddingRight: 6 } };
const renderersProps = { ul: list, ol: list };
const viewProps = { style: { paddingRight: 5 } };

/**
 * The content width is that of the window, not of the parent; `ImgRenderer` reads it back through
 * `useContentWidth`.
 */
export function HtmlContent({ text, selectable }: { text?: string | null; selectable: boolean }) {
  // A new source object would have the text parsed again, so it changes only with the text.
  const source = useMemo(() => ({ html: cleanHtml(text) }), [text]);
  const textProps = useMemo(() => ({ selectable }), [selectable]);
  return (
    <RenderHTML
      {...engine}
      source={source}
      contentWidth={useWindowDimensions().width}
      renderers={renderers}
      renderersProps={renderersProps}
      defaultViewProps={viewProps}
      defaultTextProps={textProps}
      enableExperimentalMarginCollapsing
    />
  );
}
