namespace Ostrel;

/// <summary>Input of the native window. Without one, as in tests, text fields and the clipboard still work.</summary>
internal sealed class WindowInput : IInputSource
{
    private string _clipboard = "";
    private Rect _caret;

    public bool IsTextStarted { get; private set; }

    public string Clipboard
    {
        get => Engine.Window is { IsOffScreen: false } window ? window.Clipboard : _clipboard;
        set
        {
            (_clipboard, Picture) = (value, null);
            if (Engine.Window is { IsOffScreen: false } window)
                window.Clipboard = value;
        }
    }

    /// <summary>What was copied here last, as long as no text was. Once the native window has it, nobody else keeps it.</summary>
    public ClipboardPicture? Picture { get; private set; }

    public bool Copy(ClipboardPicture picture)
    {
        var window = Engine.Window is { IsOffScreen: false } native ? native : null;
        if (window?.Copy(picture) == false)
            return false;
        (_clipboard, Picture) = ("", window == null ? picture : null);
        return true;
    }

    public void Read(InputFrame frame)
    {
        if (Engine.Window is { } window)
            frame.Entries.AddRange(window.Input.Entries);
    }

    public void StartText(Rect caret)
    {
        if (IsTextStarted && _caret == caret)
            return;
        Engine.Window?.StartText(caret, isMove: IsTextStarted);
        (IsTextStarted, _caret) = (true, caret);
    }

    public void StopText()
    {
        if (IsTextStarted)
            Engine.Window?.StopText();
        IsTextStarted = false;
    }
}
