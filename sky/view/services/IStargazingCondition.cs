namespace Ostrel.NoctovaPro;

/// <summary>One night at one place.</summary>
public interface IStargazingCondition
{
    /// <summary>0 to 1.</summary>
    double? LightPollution { get; }
}
