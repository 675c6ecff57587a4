using Ostrel.Astronomy;

namespace Ostrel.Sky;

/// <summary>An asteroid, a dwarf planet or a comet: a body on an ellipse of its own whose elements may be renewed.</summary>
public abstract class SmallSolarObject : SolarObject
{
    private const float UsualMagnitude = 8.5f;

    protected SmallSolarObject(Data.SkyObject record, Data.IEllipticalObject elliptical, SolarOrbit orbit)
        : base(record.Id, record.Type, record.Name, orbit, elliptical.Radius ?? 0, false)
    {
        (Albedo, AbsoluteMagnitude, TextureType) = (elliptical.Albedo ?? 0, (float)(record.AbsoluteMagnitude ?? UsualMagnitude), elliptical.TextureType);
        ObjectModelType = elliptical.ModelType == SourceType.Local ? ModelType.Custom : ModelType.Default;
    }

    public SourceType? TextureType { get; set; }
    public float AbsoluteMagnitude { get; set; }

    /// <summary>Goes on with other elements.</summary>
    public void UpdateData(IBodyMath bodyMath) => Orbits[0].Replace(bodyMath);
}
