namespace Ostrel.NoctovaPro.Settings;

/// <summary>How often photos of one kind were taken and edited, in all and since it was last reported.</summary>
public sealed class PhotoActivitySettings(PhotoType type, string prefix)
{
    private readonly BoolState _captured = new(false, $"PhotoWasCaptured{type}_v2", prefix);
    private readonly IntState _editorOpeningCount = new(0, $"PhotoEditorOpeningCount{type}_v2", prefix);
    private readonly IntState _capturedCountInCurrentSession = new(0, $"PhotoCapturedCountInCurrentSession{type}_v2", prefix);
    private readonly IntState _editedCountInCurrentSession = new(0, $"PhotoEditedCountInCurrentSession{type}_v2", prefix);

    public bool Edited => EditorOpeningCount > 0;
    public int EditorOpeningCount => _editorOpeningCount.Value;

    public bool Captured
    {
        get => _captured.Value;
        set => _captured.Value = value;
    }

    public int CapturedInCurrentSession
    {
        get => _capturedCountInCurrentSession.Value;
        set
        {
            _capturedCountInCurrentSession.Value = value;
            if (value > 0 && !Captured)
                Captured = true;
        }
    }

    /// <summary>Every value above 0 counts as one more opening of the editor.</summary>
    public int EditedInCurrentSession
    {
        get => _editedCountInCurrentSession.Value;
        set
        {
            _editedCountInCurrentSession.Value = value;
            if (value > 0)
                _editorOpeningCount.Value++;
        }
    }
}
