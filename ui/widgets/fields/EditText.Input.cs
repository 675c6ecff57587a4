using System.Globalization;
using System.Numerics;

namespace Ostrel;

// Keys, pointer and input methods.
public partial class EditText
{
    private const double DoubleClickSeconds = 0.4;

    private bool _wasComposing;
    private double _lastClick = double.NegativeInfinity;

    public override bool IsScrollable => true;

    /// <summary>A drag along the line selects; others belong to the list around it.</summary>
    public override bool HasHorizontalRespond => true;

    public override void OnBegin(Vector2 pos)
    {
        if (Line != null)
            _line.MoveTo(Line.IndexAt(pos), extend: IsShiftHeld);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (Line != null)
            _line.MoveTo(Line.IndexAt(pos), extend: true);
    }

    public override void OnClick(Vector2 pos)
    {
        if (Line != null && Clock.Game - _lastClick < DoubleClickSeconds)
            _line.SelectWord(Line.IndexAt(pos));
        _lastClick = Clock.Game;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (Line == null)
            return;
        FinalColor = Color with { A = Color.A * FinalAlpha };
        (Line.TextSize, Line.Font, Line.TextColor, Line.HasFocus) = (TextSize, Bold ? InterfaceFonts.Bold : InterfaceFonts.Regular, FinalColor, _isFocus);
        var composed = _isFocus ? Input.Composition : Composition.None;
        if (composed.Text.Length == 0)
        {
            Line.Show(_line.Text, _line.Caret, (_line.SelectionStart, _line.SelectionEnd), (0, 0));
        }
        else
        {
            // It stands where it will be written, and so in place of the selection.
            var start = _line.SelectionStart;
            Line.Show(string.Concat(_line.Text.AsSpan(0, start), composed.Text, _line.Text.AsSpan(_line.SelectionEnd)),
                start + Math.Clamp(composed.Start, 0, composed.Text.Length), (0, 0), (start, start + composed.Text.Length));
        }

        // The window of an input method stands beside the caret.
        if (_isFocus)
            Input.StartText(Line.CaretRect);
    }

    protected override void OnUpdate()
    {
        if (!_isFocus)
            return;
        var before = _line.Text;
        Write(Input.Text);

        // While a word is composed its keys belong to the input method, and so does the one that ends it.
        var isComposing = Input.Composition.Text.Length > 0;
        var hasKeys = !isComposing && !_wasComposing;
        if (isComposing != _wasComposing)
            PlaceHolder?.SetActive(!isComposing && _line.Text.Length == 0);
        _wasComposing = isComposing;
        if (hasKeys)
            TakeKeys();
        TellText(before);
        if (hasKeys && Input.Down(Key.Return))
            Dispatcher.Add(Return);
    }

    /// <summary>Keys that are meant for a text were pressed: who presses them beside a field means what stands in it.</summary>
    public static bool IsCommandDown => IsCommandHeld && (Input.Down(Key.A) || Input.Down(Key.V));

    private static bool IsShiftHeld => Input.Held(Key.LeftShift) || Input.Held(Key.RightShift);

    // With the right Alt key people write letters.
    private static bool IsCommandHeld =>
        (Input.Held(Key.LeftControl) || Input.Held(Key.RightControl) || Input.Held(Key.LeftCommand) || Input.Held(Key.RightCommand))
            && !Input.Held(Key.RightAlt);

    /// <summary>Of what was typed in one frame, or pasted, as much as there is room for.</summary>
    private void Write(string typed)
    {
        if (typed.Length == 0 || _line.Insert(typed))
            return;

        // At once, so that it is taken back at once.
        var kept = _line.Text.Remove(_line.SelectionStart, _line.SelectedText.Length);
        var end = 0;
        while (end < typed.Length && end + StringInfo.GetNextTextElementLength(typed, end) is var next
            && !_line.LengthExceeded(kept.Insert(_line.SelectionStart, typed[..next])))
            end = next;
        if (end > 0)
            _line.Insert(typed[..end]);
    }

    private void TakeKeys()
    {
        var (extend, byWord) = (IsShiftHeld, IsCommandHeld);
        var leavesSelection = _line.HasSelection && !extend && !byWord;
        if (Input.Typed(Key.Left))
            _line.MoveTo(leavesSelection ? _line.SelectionStart : _line.Previous(_line.Caret, byWord), extend);
        if (Input.Typed(Key.Right))
            _line.MoveTo(leavesSelection ? _line.SelectionEnd : _line.Next(_line.Caret, byWord), extend);
        if (Input.Typed(Key.Home))
            _line.MoveTo(0, extend);
        if (Input.Typed(Key.End))
            _line.MoveTo(_line.Text.Length, extend);
        if (Input.Typed(Key.Backspace))
            _line.Remove(_line.Previous(_line.Caret, byWord));
        if (Input.Typed(Key.Delete))
            _line.Remove(_line.Next(_line.Caret, byWord));
        if (!IsCommandHeld)
            return;

        if (Input.Down(Key.A))
            _line.Select(0, _line.Text.Length);
        if (Input.Typed(Key.Y) || (extend && Input.Typed(Key.Z)))
            _line.Redo();
        else if (Input.Typed(Key.Z))
            _line.Undo();
        if (Input.Typed(Key.V))
            Write(OneLine(Input.Clipboard));
        if (!_line.HasSelection || !(Input.Down(Key.C) || Input.Down(Key.X)))
            return;
        Input.Clipboard = _line.SelectedText;
        if (Input.Down(Key.X))
            _line.Insert("");
    }

    /// <summary>Without the end of a line that was copied whole.</summary>
    private static string OneLine(string copied) =>
        string.Concat(copied.Trim('\r', '\n').Replace("\r\n", " ", StringComparison.Ordinal).Select(unit => char.IsControl(unit) ? ' ' : unit));

    private void Return()
    {
        if (this.IsAlive() && _isFocus && (OnReturn == null || OnReturn(this)))
            TurnKeyboard(false);
    }
}
