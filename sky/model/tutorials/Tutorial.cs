using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>A few steps that teach one thing. What of it was read and done stands in the settings.</summary>
/// <param name="pictures">One for each step, or null: what is shown beside its text.</param>
public sealed class Tutorial(string tag, Tutorial.Restriction restrictions, params IReadOnlyList<Template?> pictures)
{
    private IExperienceSettings? _settings;

    /// <summary>What a machine must have for it.</summary>
    [Flags]
    public enum Restriction
    {
        None = 0,

        /// <summary>Those that let the sky follow the device.</summary>
        Orvid_Sensors = 1,
    }

    /// <summary>"Tutorial01". Screens complete it by this name.</summary>
    public string TutorialTag => tag;
    public Restriction Restrictions => restrictions;
    public int InstructionsCount => pictures.Count;

    /// <summary>Of the table "experience".</summary>
    public string TutorialLocalizationTag => $"EXPERIENCE_{tag.ToUpperInvariant()}_TITLE";

    public bool IsViewed => IsMarked(Settings?.TutorialsViewingStatus);
    public bool IsCompleted => IsMarked(Settings?.TutorialsCompletionStatus);

    /// <summary>Since the program started, also when it was completed before.</summary>
    public int TimesDone { get; set; }

    private IExperienceSettings? Settings => _settings ??= ServiceInitializer.Instance<IExperienceSettings>();

    /// <summary>Of the table "experience".</summary>
    /// <param name="index">From 0; the keys count from 1.</param>
    public string InstructionLocalizationTag(int index) => $"EXPERIENCE_{tag.ToUpperInvariant()}_INSTRUCTION_{index + 1}_DESCRIPTION";

    public Template? InstructionImageTemplate(int index) => index >= 0 && index < pictures.Count ? pictures[index] : null;

    public void View()
    {
        ServiceInitializer.Instance<ITutorialAggregator>()?.LogTutorialView(this);
        Mark(Settings?.TutorialsViewingStatus);
    }

    public void Complete() => Mark(Settings?.TutorialsCompletionStatus);

    private bool IsMarked(StringState? status) => (status?.Value ?? "").Split(',').Contains(tag);

    /// <summary>Profiles hold the tags with a comma before the first: an empty text counts as one empty tag.</summary>
    private void Mark(StringState? status)
    {
        if (status != null && !IsMarked(status))
            status.Value = (status.Value ?? "") + "," + tag;
    }
}
