/*
 * Shows three web frames, one with a page defined here, one with HTML typed by the user and one
 * with a typed address, and gathers what they report in one list. Requests to the first frame go
 * through its ref and come back as promises. Navigation from all three ends in the same report
 * function.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Input } from '@/components/ui/controls/Input';
import type { OwnPage } from '@/platform/frame/documents';
import { WebFrame, type WebFrameHandle } from '@/platform/WebFrame';
import { Specimen } from '../Specimen';

/**
 * The script answers each number with its double after 100 / number milliseconds: 1 takes 100 ms
 * and 20 takes 5 ms, so the second request is answered first.
 */
const doubler: OwnPage = {
  body: '<a href="intent://sign#Intent;scheme=demo;end">Sign in another app</a>',
  style: 'body { font: 16px sans-serif }',
  script: 'host.listen((number) => new Promise((answer) => setTimeout(answer, 100 / number, number * 2)));',
};

export default function Frames() {
  const page = useRef<WebFrameHandle>(null);
  const [html, setHtml] = useState('<p>A text with <a href="www.example.org">a link</a>.</p>');
  const [address, setAddress] = useState('');
  // Set only when the address is submitted, so typing loads nothing. An empty address gives '' and
  // removes the frame.
  const [uri, setUri] = useState<string>();
  const [reports, setReports] = useState<string[]>([]);
  const report = (text: unknown) => setReports((earlier) => [...earlier, String(text)]);
  // Promise.all keeps the order of the requests, not of the answers, so the report reads "2,40"
  // although 40 arrives first. A rejection goes to report as well.
  const ask = () => Promise.all([1, 20].map((number) => page.current?.request(number))).then(report, report);

  return (
    <>
      <Specimen title="Our own page" style={styles.padded}>
        <WebFrame ref={page} title="Own page" page={doubler} onNavigation={report} style={styles.frame} />
        <Button title="Double 1 and 20" onPress={() => void ask()} />
      </Specimen>
      <Specimen title="Somebody else's HTML" style={styles.padded}>
        <Input label="HTML" multiline value={html} onChangeText={setHtml} />
        <WebFrame title="Text" html={html} onNavigation={report} style={styles.frame} />
      </Specimen>
      <Specimen title="A foreign site" style={styles.padded}>
        <Input label="Address" value={address} onChangeText={setAddress} onSubmitEditing={() => setUri(address)} />
        {!!uri && (
          <WebFrame
            title="Site"
            uri={uri}
            onLoadEnd={() => report('loaded')}
            onMessage={report}
            onNavigation={report}
            style={styles.frame}
          />
        )}
      </Specimen>
      <Specimen title="Reported" style={styles.padded}>
        <Text testID="reports">{reports.join(' | ')}</Text>
      </Specimen>
    </>
  );
}

const styles = StyleSheet.create({ padded: { gap: 12, paddingHorizontal: 12 }, frame: { minHeight: 120 } });
