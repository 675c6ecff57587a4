using System.Numerics;

namespace Ostrel;

/// <summary>Pointer, touches, wheel, keys and text of this frame.</summary>
/// <remarks>
/// What went down stays down for one whole frame, and up as well, so that whoever looks once a frame misses no tap. What came
/// after it in the same frame, in whatever kind, waits with it: the order of events never changes.
/// </remarks>
public static class Input
{
    private const int ButtonCount = 5;
    private const int KeyCount = 512;

    private static readonly InputFrame _frame = new();
    private static readonly bool[] _buttons = new bool[ButtonCount];
    private static readonly bool[] _heldKeys = new bool[KeyCount];

    // A few at a time; all are emptied when a frame begins.
    private static readonly List<Key> _downKeys = [];
    private static readonly List<Key> _upKeys = [];
    private static readonly List<Key> _typedKeys = [];
    private static readonly List<int> _changedButtons = [];
    private static readonly TouchList _fingers = new();
    private static readonly WindowInput _window = new();
    private static int _heldCount;

    // What was typed behind a click or Return in the same frame, before a field could ask for it.
    private static string _typedAhead = "";

    static Input() => Engine.OnReset(Clear);

    /// <summary>The window, unless a test or a recording takes its place.</summary>
    public static IInputSource Source { get; set; } = _window;

    /// <summary>While closed, only the pointer's way comes in. Clicks, keys and text are lost, also when they are let go later.</summary>
    public static bool IsClosed { get; set; }

    /// <summary>The mouse, or the mean of the touches; afterwards it stays there until the mouse moves. Pixels from the lower left.</summary>
    public static Vector2 Pointer { get; private set; }

    public static bool PointerIsTouch { get; private set; }

    /// <summary>Notches in this frame, away from the user positive; a touchpad gives fractions.</summary>
    public static float Wheel { get; private set; }

    public static IReadOnlyList<Touch> Touches => _fingers.Touches;

    public static bool AnyHeld => _heldCount > 0;

    public static bool AnyDown => _downKeys.Count > 0;

    /// <summary>When a hand was last on mouse, keys or screen, in <see cref="Clock.Real"/>.</summary>
    public static double LastUse { get; private set; }

    /// <summary>What was typed in this frame. Only while <see cref="StartText"/> holds.</summary>
    /// <remarks>
    /// On a busy machine a click and the letters after it arrive in one frame, and the field that the click opens asks for them too late:
    /// so the first frame has also those.
    /// </remarks>
    public static string Text { get; private set; } = "";

    public static Composition Composition { get; private set; } = Composition.None;

    public static string Clipboard
    {
        get => _window.Clipboard;
        set => _window.Clipboard = value;
    }

    /// <summary>The picture that this program has copied, while nothing else took its place; none as soon as the desktop has it.</summary>
    public static ClipboardPicture? CopiedPicture => _window.Picture;

    /// <summary>Other programs can paste the picture, and no text any more. False when the desktop refuses it.</summary>
    public static bool Copy(ClipboardPicture picture) => _window.Copy(picture);

    /// <summary>0 left, 1 right, 2 middle. A touch also holds button 0.</summary>
    public static bool Button(int index) => (uint)index < ButtonCount && (_buttons[index] || (index == 0 && _fingers.AnyDown));

    public static bool Held(Key key) => (uint)key < KeyCount && _heldKeys[(int)key];

    /// <summary>It went down in this frame.</summary>
    public static bool Down(Key key) => _downKeys.Contains(key);

    /// <summary>It was let go in this frame.</summary>
    public static bool Up(Key key) => _upKeys.Contains(key);

    /// <summary>It went down in this frame, or repeats while held.</summary>
    public static bool Typed(Key key) => _typedKeys.Contains(key);

    /// <summary>A text field has the focus. Call it again when the caret moves: windows of input methods stand beside it.</summary>
    public static void StartText(Rect caret) => _window.StartText(caret);

    public static void StopText()
    {
        _window.StopText();
        Composition = Composition.None;
    }

    /// <summary>A frame begins.</summary>
    internal static void Advance()
    {
        Wheel = 0;
        (Text, _typedAhead) = (_window.IsTextStarted ? _typedAhead : "", "");
        _downKeys.Clear();
        _upKeys.Clear();
        _typedKeys.Clear();
        _changedButtons.Clear();
        _fingers.BeginFrame();

        Source.Read(_frame);
        if (_frame.Entries.Count > 0 || AnyHeld || Button(0) || Button(1) || Button(2))
            LastUse = Clock.Real;
        if (IsClosed)
            _frame.Entries.RemoveAll(static entry => entry.Kind is not (InputFrame.Kind.Move or InputFrame.Kind.Release or InputFrame.Kind.KeyUp
                or InputFrame.Kind.Lift or InputFrame.Kind.ReleaseAll));
        var done = 0;
        while (done < _frame.Entries.Count && Apply(_frame.Entries[done]))
            done++;
        _frame.Entries.RemoveRange(0, done);

        if (_fingers.Mean is { } mean)
        {
            Pointer = mean;
            PointerIsTouch = true;
        }
    }

    /// <summary>False when it has to wait for the next frame.</summary>
    private static bool Apply(in InputFrame.Entry entry)
    {
        switch (entry.Kind)
        {
            case InputFrame.Kind.Move:
                // The frame in which a button changes has the pointer where it changed.
                if (_changedButtons.Count > 0)
                    return false;
                Pointer = entry.At;
                PointerIsTouch = false;
                return true;
            case InputFrame.Kind.Press:
                return SetButton(entry.Code, true);
            case InputFrame.Kind.Release:
                return SetButton(entry.Code, false);
            case InputFrame.Kind.Scroll:
                Wheel += entry.Amount;
                return true;
            case InputFrame.Kind.KeyDown:
                return PressKey((Key)entry.Code);
            case InputFrame.Kind.KeyRepeat:
                if (Held((Key)entry.Code))
                    _typedKeys.Add((Key)entry.Code);
                return true;
            case InputFrame.Kind.KeyUp:
                return ReleaseKey((Key)entry.Code);
            case InputFrame.Kind.Type:
                if (_window.IsTextStarted)
                    Text += entry.Text;
                else if (_changedButtons.Count > 0 || _downKeys.Contains(Key.Return))
                    _typedAhead += entry.Text;
                return true;
            case InputFrame.Kind.Compose:
                if (_window.IsTextStarted)
                    Composition = new(entry.Text, entry.Code, entry.Length);
                return true;
            case InputFrame.Kind.ReleaseAll:
                return ReleaseAll();
            default:
                return _fingers.Apply(entry);
        }
    }

    private static bool SetButton(int button, bool isHeld)
    {
        if ((uint)button >= ButtonCount || _buttons[button] == isHeld)
            return true;
        if (_changedButtons.Contains(button))
            return false;
        _changedButtons.Add(button);
        _typedAhead = "";
        _buttons[button] = isHeld;
        return true;
    }

    private static bool PressKey(Key key)
    {
        if ((uint)key >= KeyCount || key == Key.None || _heldKeys[(int)key])
            return true;
        if (_upKeys.Contains(key))
            return false;
        _heldKeys[(int)key] = true;
        _heldCount++;
        _downKeys.Add(key);
        _typedKeys.Add(key);
        return true;
    }

    private static bool ReleaseKey(Key key)
    {
        if (!Held(key))
            return true;
        // In the frame in which C went down, Control is still held.
        if (_downKeys.Count > 0)
            return false;
        _heldKeys[(int)key] = false;
        _heldCount--;
        _upKeys.Add(key);
        return true;
    }

    private static bool ReleaseAll()
    {
        // Nothing may go up in the frame in which it went down.
        if (_downKeys.Count > 0 || _changedButtons.Count > 0)
            return false;
        for (var key = 0; key < KeyCount; key++)
            ReleaseKey((Key)key);
        for (var button = 0; button < ButtonCount; button++)
            SetButton(button, false);
        return true;
    }

    private static void Clear()
    {
        (Source, IsClosed) = (_window, false);
        _frame.Entries.Clear();
        Array.Clear(_buttons);
        Array.Clear(_heldKeys);
        _heldCount = 0;
        _downKeys.Clear();
        _upKeys.Clear();
        _typedKeys.Clear();
        _fingers.Clear();
        StopText();
        Pointer = default;
        PointerIsTouch = false;
        Wheel = 0;
        LastUse = 0;
        Text = "";
        _typedAhead = "";
    }
}
