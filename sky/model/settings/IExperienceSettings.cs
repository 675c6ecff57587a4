namespace Ostrel.NoctovaPro.Settings;

/// <summary>Which lessons were seen.</summary>
public interface IExperienceSettings
{
    /// <summary>Tags of viewed tutorials joined by ",".</summary>
    StringState TutorialsViewingStatus { get; }

    /// <summary>Tags of completed tutorials joined by ",".</summary>
    StringState TutorialsCompletionStatus { get; }
}
