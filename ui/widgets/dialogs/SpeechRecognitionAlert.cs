namespace Ostrel;

public delegate RecognitionState RecognitionStateDelegate();

/// <summary>Accompanies a voice input: its text follows the state, and a button comes only when something has failed. It closes by itself at the end.</summary>
public sealed class SpeechRecognitionAlert : Alert
{
    private const string Table = "common";

    private RecognitionState? _shown;

    /// <summary>Asked in each frame; set by whoever shows the dialog.</summary>
    public RecognitionStateDelegate? ChangeRecognitionState { get; set; }

    /// <summary>Shown while it listens or thinks, in place of the button.</summary>
    public Control? VoiceImage { get; set; }

    public RecognitionState CurrentState => ChangeRecognitionState?.Invoke() ?? RecognitionState.Listen;

    public static bool StateIsActive(RecognitionState state) => state is RecognitionState.Listen or RecognitionState.Process or RecognitionState.Finishing;

    public override void OnLayout()
    {
        if (ChangeRecognitionState != null)
            Follow(CurrentState);
        base.OnLayout();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OkTitle = Localization.Localize("COMMON_OK", Table);
        Follow(RecognitionState.Listen);
    }

    private static string TextOf(RecognitionState state)
    {
        var key = state switch
        {
            RecognitionState.Listen => "LISTENING",
            RecognitionState.PermissionError => "PERMISSION_ERROR",
            RecognitionState.FinalError => "FINAL_ERROR",
            RecognitionState.Error => "ERROR",
            RecognitionState.Unavailable => "UNAVAILABLE",
            _ => "PROCESSING",
        };
        return Localization.Localize("COMMON_SPEECH_RECOGNITION_" + key, Table);
    }

    private void Follow(RecognitionState state)
    {
        if (state == _shown)
            return;
        _shown = state;
        var text = TextOf(state);
        Text = state == RecognitionState.PermissionError ? ProductNameIdentifier.ReplaceAppName(text) : text;
        OkButton?.SetActive(!StateIsActive(state));
        VoiceImage?.SetActive(StateIsActive(state));
        if (state == RecognitionState.Finishing)
            CloseAction(ButtonOk);
    }
}
