using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>How good the nights of a place are for looking at the sky.</summary>
public interface IObservingConditionProvider
{
    /// <summary>Raised when something newer is known: for which day and place, and whether it could be found out.</summary>
    event Action<IObservingConditionProvider, SkyParams, bool>? StargazingConditionUpdated;

    /// <summary>What is known now. It asks for more when that is old.</summary>
    IStargazingCondition? StargazingCondition(SkyParams param);
}
