namespace Ostrel;

/// <summary>Makes events of the keys that lead through the program, and of buttons that other devices report.</summary>
public static class HardwareInputManager
{
    private static bool _wasComposing;
    private static bool _isEscapeTaken;

    static HardwareInputManager() => Engine.OnReset(() =>
    {
        BackPressed = null;
        MenuPressed = null;
        ClickPressed = null;
        PlayPressed = null;
        DPadPressed = null;
    });

    public static event Action? BackPressed;
    public static event Action? MenuPressed;
    public static event Action? ClickPressed;
    public static event Action? PlayPressed;
    public static event Action<DPad>? DPadPressed;

    /// <summary>When the key went down that leads back now, on the clock <see cref="Clock.Game"/>, which a long frame hardly moves on.</summary>
    public static double BackBegan { get; private set; }

    /// <summary>Once a frame. False when Escape was pressed and nobody listens.</summary>
    public static bool Update()
    {
        var isHeard = true;

        // While an input method composes a word, Escape gives the word up.
        var isComposing = Input.Composition.Text.Length > 0;
        if (InputWrapper.GetKeyDown(Key.Escape))
            (_isEscapeTaken, BackBegan) = (isComposing || _wasComposing, Clock.Game);
        _wasComposing = isComposing;
        if (InputWrapper.GetKeyUp(Key.Escape) && !_isEscapeTaken)
        {
            isHeard = BackPressed != null;
            BackPressed.Raise();
        }

        if (InputWrapper.GetKeyUp(Key.Menu))
            MenuPressed.Raise();
        return isHeard;
    }

    /// <summary>An unheard "Back" from another device doesn't end the program.</summary>
    public static void ExternalClick(HardwareButton b)
    {
        switch (b)
        {
            case HardwareButton.Back:
                BackBegan = Clock.Game;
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
