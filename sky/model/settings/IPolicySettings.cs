namespace Ostrel.NoctovaPro.Settings;

/// <summary>What the user has agreed to.</summary>
public interface IPolicySettings
{
    /// <summary>Privacy policy accepted.</summary>
    BoolState AgreePolicy { get; }
}
