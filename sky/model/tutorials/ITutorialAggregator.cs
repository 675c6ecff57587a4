namespace Ostrel.NoctovaPro;

/// <summary>Counts how tutorials are read and followed.</summary>
public interface ITutorialAggregator
{
    /// <summary>Before the tutorial is marked as read.</summary>
    void LogTutorialView(Tutorial tutorial);

    /// <summary>Before the tutorial is marked as completed.</summary>
    void LogTutorialComplete(Tutorial tutorial);
}
