namespace Ostrel;

/// <summary>Makes events of the keys that lead through the program, and of buttons that other devices report.</summary>
public static class HardwareInputManager
{
    private static bool _wasComposing;
    private static bool _isEscapeTaken;

    static HardwareInputManager() => Engine.OnReset(() => (BackPressed, MenuPressed, ClickPressed, PlayPressed, DPadPressed) = (null, null, null, null, null));

    public static event Action? BackPressed;
    public static event Action? MenuPressed;
    public static event Action? ClickPressed;
    public static event Action? PlayPressed;
    public static event Action<DPad>? DPadPressed;

    /// <summary>Once a frame. Escape leads back, and out of the program when nobody listens.</summary>
    public static void Update()
    {
        // While an input method composes a word, Escape gives the word up.
        var isComposing = Input.Composition.Text.Length > 0;
        if (InputWrapper.GetKeyDown(Key.Escape))
            _isEscapeTaken = isComposing || _wasComposing;
        _wasComposing = isComposing;
        if (InputWrapper.GetKeyUp(Key.Escape) && !_isEscapeTaken)
        {
            if (BackPressed == null)
                ApplicationExtensions.Quit();
            else
                BackPressed();
        }

        if (InputWrapper.GetKeyUp(Key.Menu))
            MenuPressed.Raise();
    }

    /// <summary>An unheard "Back" from another device doesn't end the program.</summary>
    public static void ExternalClick(HardwareButton b)
    {
        switch (b)
        {
            case HardwareButton.Back:
                BackPressed.Raise();
                break;
            case HardwareButton.Menu:
                MenuPressed.Raise();
                break;
            case HardwareButton.Play:
                PlayPressed.Raise();
                break;
            default:
                ClickPressed.Raise();
                break;
        }
    }

    public static void ExternalDPadPress(DPad dpad) => DPadPressed.Raise(dpad);
}
