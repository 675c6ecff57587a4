namespace Ostrel.NoctovaPro;

/// <summary>The state of a screen with a month's page.</summary>
public interface IMonthState
{
    /// <summary>The month to which the user has turned; null for that of the chosen day.</summary>
    (int Year, int Month)? ShownMonth { get; set; }
}
