using System.Globalization;

namespace Ostrel.Sky;

/// <summary>A line of a constellation's figure, between two stars.</summary>
public sealed class StarsPair
{
    public int constellationID { get; set; }
    public int star1 { get; set; }
    public int star2 { get; set; }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"[StarsPair: constellationID={constellationID}, star1={star1}, star2={star2}]");
}
