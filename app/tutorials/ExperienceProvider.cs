/*
 * Loads the set of tutorials when it is first needed, counts how often each was done, and
 * completes it the first time. It also decides whether the sensors of this machine rule a tutorial
 * out, and words the reason.
 */
using Ostrel.Orvid;

namespace Ostrel.NoctovaPro;

/// <summary>Knows the tutorials and ticks them off.</summary>
public sealed class ExperienceProvider : IExperienceProvider
{
    public const string ExperiencePath = "Experiences";

    /// <summary>
    /// TutorialSet.Build repeats this name in its resource path; the two must stay alike.
    /// </summary>
    private const string SetName = "Experience_android";
    private const string Table = "experience";

    private OrvidSwitcher? _orvidSwitcher;

    public Experience? Experience => field ??= Resources.Load<Experience>($"{ExperiencePath}/{SetName}");

    /// <summary>
    /// A null isn't kept: the service is looked up again at the next use.
    /// </summary>
    private OrvidSwitcher? OrvidSwitcher => _orvidSwitcher ??= ServiceInitializer.Instance<OrvidSwitcher>();

    /// <summary>Whoever can't do it doesn't complete it by other means, except by reading.</summary>
    public void CompleteTutorial(string tag, bool completeRestricted)
    {
        if (Experience?.Tutorial(tag) is not { } tutorial || (!completeRestricted && IsTutorialRestricted(tutorial)))
            return;
        // Counts also when completed long ago, because TutorialGuide notices the end of a repeated
        // tutorial by this number.
        tutorial.TimesDone++;
        if (tutorial.IsCompleted)
            return;
        ServiceInitializer.Instance<ITutorialAggregator>()?.LogTutorialComplete(tutorial);
        tutorial.Complete();
    }

    /// <summary>
    /// Without an OrvidSwitcher nothing counts as restricted.
    /// </summary>
    public bool IsTutorialRestricted(Tutorial tutorial) =>
        tutorial.Restrictions.HasFlag(Tutorial.Restriction.Orvid_Sensors) && OrvidSwitcher is { EnoughSensors: false };

    public string RestrictionMessage(Tutorial.Restriction restrictions) => restrictions.HasFlag(Tutorial.Restriction.Orvid_Sensors)
        ? Localization.Localize("EXPERIENCE_TUTORIAL_RESTRICTION_ORVID_SENSORS", Table) : "";
}
