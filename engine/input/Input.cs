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

    private static readonly InputFrame Frame = new();
    private static readonly bool[] Buttons = new bool[ButtonCount];
    private static readonly bool[] HeldKeys = new bool[KeyCount];

    // A few at a time; all are emptied when a frame begins.
    private static readonly List<Key> DownKeys = [];
    private static readonly List<Key> UpKeys = [];
    private static readonly List<Key> TypedKeys = [];
    private static readonly List<int> ChangedButtons = [];
    private static readonly TouchList Fingers = new();
    private static readonly WindowInput Window = new();
    private static int _heldCount;

    // What was typed behind a click or Return in the same frame, before a field could ask for it.
    private static string _typedAhead = "";

    static Input() => Engine.OnReset(Clear);

    /// <summary>The window, unless a test or a recording takes its place.</summary>
    public static IInputSource Source { get; set; } = Window;

    /// <summary>While closed, only the pointer's way comes in. Clicks, keys and text are lost, also when they are let go later.</summary>
    public static bool IsClosed { get; set; }

    /// <summary>The mouse, or the mean of the touches; afterwards it stays there until the mouse moves. Pixels from the lower left.</summary>
    public static Vector2 Pointer { get; private set; }

    public static bool PointerIsTouch { get; private set; }

    /// <summary>Notches in this frame, away from the user positive; a touchpad gives fractions.</summary>
    public static float Wheel { get; private set; }

    public static IReadOnlyList<Touch> Touches => Fingers.Touches;

    public static bool AnyHeld => _heldCount > 0;

    public static bool AnyDown => DownKeys.Count > 0;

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
        get => Window.Clipboard;
        set => Window.Clipboard = value;
    }

    /// <summary>The picture that this program has copied, while nothing else took its place; none as soon as the desktop has it.</summary>
    public static ClipboardPicture? CopiedPicture => Window.Picture;

    /// <summary>Other programs can paste the picture, and no text any more. False when the desktop refuses it.</summary>
    public static bool Copy(ClipboardPicture picture) => Window.Copy(picture);

    /// <summary>0 left, 1 right, 2 middle. A touch also holds button 0.</summary>
    public static bool Button(int index) => (uint)index < ButtonCount && (Buttons[index] || (index == 0 && Fingers.AnyDown));

    public static bool Held(Key key) => (uint)key < KeyCount && HeldKeys[(int)key];

    /// <summary>It went down in this frame.</summary>
    public static bool Down(Key key) => DownKeys.Contains(key);

    /// <summary>It was let go in this frame.</summary>
    public static bool Up(Key key) => UpKeys.Contains(key);

    /// <summary>It went down in this frame, or repeats while held.</summary>
    public static bool Typed(Key key) => TypedKeys.Contains(key);

    /// <summary>A text field has the focus. Call it again when the caret moves: windows of input methods stand beside it.</summary>
    public static void StartText(Rect caret) => Window.StartText(caret);

    public static void StopText()
    {
        Window.StopText();
        Composition = Composition.None;
    }

    /// <summary>A frame begins.</summary>
    internal static void Advance()
    {
        Wheel = 0;
        (Text, _typedAhead) = (Window.IsTextStarted ? _typedAhead : "", "");
        DownKeys.Clear();
        UpKeys.Clear();
        TypedKeys.Clear();
        ChangedButtons.Clear();
        Fingers.BeginFrame();

        Source.Read(Frame);
        if (Frame.Entries.Count > 0 || AnyHeld || Button(0) || Button(1) || Button(2))
            LastUse = Clock.Real;
        if (IsClosed)
            Frame.Entries.RemoveAll(static entry => entry.Kind is not (InputFrame.Kind.Move or InputFrame.Kind.Release or InputFrame.Kind.KeyUp
                or InputFrame.Kind.Lift or InputFrame.Kind.ReleaseAll));
        var done = 0;
        while (done < Frame.Entries.Count && Apply(Frame.Entries[done]))
            done++;
        Frame.Entries.RemoveRange(0, done);

        if (Fingers.Mean is { } mean)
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
                if (ChangedButtons.Count > 0)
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
                    TypedKeys.Add((Key)entry.Code);
                return true;
            case InputFrame.Kind.KeyUp:
                return ReleaseKey((Key)entry.Code);
            case InputFrame.Kind.Type:
                if (Window.IsTextStarted)
                    Text += entry.Text;
                else if (ChangedButtons.Count > 0 || DownKeys.Contains(Key.Return))
                    _typedAhead += entry.Text;
                return true;
            case InputFrame.Kind.Compose:
                if (Window.IsTextStarted)
                    Composition = new(entry.Text, entry.Code, entry.Length);
                return true;
            case InputFrame.Kind.ReleaseAll:
                return ReleaseAll();
            default:
                return Fingers.Apply(entry);
        }
    }

    private static bool SetButton(int button, bool isHeld)
    {
        if ((uint)button >= ButtonCount || Buttons[button] == isHeld)
            return true;
        if (ChangedButtons.Contains(button))
            return false;
        ChangedButtons.Add(button);
        _typedAhead = "";
        Buttons[button] = isHeld;
        return true;
    }

    private static bool PressKey(Key key)
    {
        if ((uint)key >= KeyCount || key == Key.None || HeldKeys[(int)key])
            return true;
        if (UpKeys.Contains(key))
            return false;
        HeldKeys[(int)key] = true;
        _heldCount++;
        DownKeys.Add(key);
        TypedKeys.Add(key);
        return true;
    }

    private static bool ReleaseKey(Key key)
    {
        if (!Held(key))
            return true;
        // In the frame in which C went down, Control is still held.
        if (DownKeys.Count > 0)
            return false;
        HeldKeys[(int)key] = false;
        _heldCount--;
        UpKeys.Add(key);
        return true;
    }

    private static bool ReleaseAll()
    {
        // Nothing may go up in the frame in which it went down.
        if (DownKeys.Count > 0 || ChangedButtons.Count > 0)
            return false;
        for (var key = 0; key < KeyCount; key++)
            ReleaseKey((Key)key);
        for (var button = 0; button < ButtonCount; button++)
            SetButton(button, false);
        return true;
    }

    private static void Clear()
    {
        (Source, IsClosed) = (Window, false);
        Frame.Entries.Clear();
        Array.Clear(Buttons);
        Array.Clear(HeldKeys);
        _heldCount = 0;
        DownKeys.Clear();
        UpKeys.Clear();
        TypedKeys.Clear();
        Fingers.Clear();
        StopText();
        (Pointer, PointerIsTouch, Wheel, LastUse, Text, _typedAhead) = (default, false, 0, 0, "", "");
    }
}
