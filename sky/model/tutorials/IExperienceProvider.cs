namespace Ostrel.NoctovaPro;

/// <summary>Knows the tutorials and ticks them off.</summary>
public interface IExperienceProvider
{
    /// <summary>Null when the program ships none.</summary>
    Experience? Experience { get; }

    /// <summary>The user has just done what a tutorial teaches.</summary>
    /// <param name="completeRestricted">Also one that this machine isn't able to do.</param>
    void CompleteTutorial(string tag, bool completeRestricted);

    /// <summary>This machine lacks what the tutorial needs.</summary>
    bool IsTutorialRestricted(Tutorial tutorial);

    /// <summary>Says why; empty without a restriction.</summary>
    string RestrictionMessage(Tutorial.Restriction restrictions);
}
