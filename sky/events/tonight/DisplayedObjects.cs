using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Which kind of objects tonight's list shows: all of them, or one.</summary>
public sealed record DisplayedObjects
{
    public TonightKind Kind { get; set; } = TonightKind.All;

    // Screens ask for the first and the last of these; the others make the set whole.
    public bool MultiSkyObjectType => Kind == TonightKind.All;
    public bool Stars => Kind == TonightKind.Stars;
    public bool Constellations => Kind == TonightKind.Constellations;
    public bool Dso => Kind == TonightKind.Dso;
    public bool SolarObjects => Kind == TonightKind.SolarObjects;
    public bool Satellites => Kind == TonightKind.Satellites;
    public bool MeteorShowers => Kind == TonightKind.MeteorShowers;

    /// <summary>Asked for by its kind alone; false where all are shown.</summary>
    public bool IsMatch(SkyObjectType type) => Kind.Types.Contains(type);
}
