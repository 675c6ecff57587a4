namespace Ostrel.NoctovaPro;

/// <summary>Knows which hints the user no longer needs.</summary>
public interface IExperienceProvider
{
    void CompleteTutorial(string tag, bool completeRestricted);
}
