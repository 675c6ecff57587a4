using System.Globalization;

namespace Ostrel.Sky;

/// <summary>A planet or moon of the older catalogue.</summary>
public sealed class PlanetObject
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public int ParentID { get; set; }

    /// <summary>Kilometres.</summary>
    public float Radius { get; set; }

    /// <summary>By how much it is enlarged where true sizes would hide it.</summary>
    public float FakeRadiusScale { get; set; }
    public bool Selectable { get; set; }
    public int HasModel { get; set; }
    public bool HasMissions { get; set; }
    public float Albedo { get; set; }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Id}:{ParentID}:{Name} radius:{Radius} fakeRadiusScale:{FakeRadiusScale}");
}
