namespace Ostrel;

/// <summary>Overrules what a <see cref="SafeZoneControl"/> finds out about a side.</summary>
public enum ForcedState
{
    NotForced = 0,
    ForcedEnabled = 1,
    ForcedDisabled = 2,
}
