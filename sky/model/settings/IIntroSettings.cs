namespace Ostrel.NoctovaPro.Settings;

/// <summary>The first start.</summary>
public interface IIntroSettings
{
    /// <summary>First-run intro still to be shown.</summary>
    BoolState ShowIntro { get; }
    bool ShowIntroOrLocationCheckerPanel { get; }
}
