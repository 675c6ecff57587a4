using System.Globalization;

namespace Ostrel.Sky;

/// <summary>A planet or moon of the older catalogue.</summary>
public sealed class PlanetObject
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int parentID { get; set; }

    /// <summary>Kilometres.</summary>
    public float radius { get; set; }

    /// <summary>By how much it is enlarged where true sizes would hide it.</summary>
    public float fakeRadiusScale { get; set; }
    public bool selectable { get; set; }
    public int hasModel { get; set; }
    public bool hasMissions { get; set; }
    public float albedo { get; set; }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{id}:{parentID}:{name} radius:{radius} fakeRadiusScale:{fakeRadiusScale}");
}
