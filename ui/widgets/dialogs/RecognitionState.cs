namespace Ostrel;

/// <summary>How far a voice input is.</summary>
public enum RecognitionState
{
    Listen = 0,
    Process = 1,
    PermissionError = 2,
    FinalError = 3,
    Error = 4,
    Unavailable = 5,
    Finishing = 6,
}
