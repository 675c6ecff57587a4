using System.Globalization;

namespace Ostrel.Sky;

/// <summary>A line of a constellation's figure, between two stars.</summary>
public sealed class StarsPair
{
    public int ConstellationID { get; set; }
    public int Star1 { get; set; }
    public int Star2 { get; set; }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"[StarsPair: constellationID={ConstellationID}, star1={Star1}, star2={Star2}]");
}
