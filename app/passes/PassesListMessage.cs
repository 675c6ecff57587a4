namespace Ostrel.NoctovaPro;

/// <summary>Why a list of passes is empty.</summary>
public enum PassesListMessage
{
    NoValidPasses = 0,
    AlwaysAboveHorizon = 1,
    AlwaysBelowHorizon = 2,
    NoVisiblePasses = 3,
    NoMessage = 4,
    TooFaint = 5,
    PlaceUncertain = 6,
}
