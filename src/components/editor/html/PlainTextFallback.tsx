import { Component, type ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';

type Props = { text?: string | null; selectable: boolean; children: ReactNode };
type State = { text: Props['text']; failed: boolean };

/** A text on which the renderer fails is shown without its formats; uncaught, it would blank the whole app. */
export class PlainTextFallback extends Component<Props, State> {
  override state = { text: this.props.text, failed: false };

  static getDerivedStateFromError = () => ({ failed: true });

  static getDerivedStateFromProps = ({ text }: Props, state: State) =>
    text === state.text ? null : { text, failed: false };

  override render() {
    const { text, selectable, children } = this.props;
    if (!this.state.failed) return children;
    return (
      <Text selectable={selectable} style={styles.text}>
        {getTextWithoutHTML(text)}
      </Text>
    );
  }
}

const styles = StyleSheet.create({ text: { fontSize: 15 } });
