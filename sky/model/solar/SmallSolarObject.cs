using Ostrel.Astronomy;

namespace Ostrel.Sky;

/// <summary>An asteroid, a dwarf planet or a comet: a body on an ellipse of its own whose elements may be renewed.</summary>
public abstract class SmallSolarObject : SolarObject
{
    private const float UsualMagnitude = 8.5f;

    /// <summary>So many days from their date elements alone lead a body to its place.</summary>
    private const double ElementsLast = 100;

    protected SmallSolarObject(Data.SkyObject record, Data.IEllipticalObject elliptical, SolarOrbit orbit)
        : base(record.Id, record.Type, record.Name, orbit, elliptical.Radius ?? 0, false)
    {
        (Albedo, AbsoluteMagnitude, TextureType) = (elliptical.Albedo ?? 0, (float)(record.AbsoluteMagnitude ?? UsualMagnitude), elliptical.TextureType);
        ElementsJd = elliptical.Ephemeris?.JD ?? 0;
        ObjectModelType = elliptical.ModelType == SourceType.Local ? ModelType.Custom : ModelType.Default;
    }

    public SourceType? TextureType { get; set; }
    public float AbsoluteMagnitude { get; set; }

    /// <summary>Julian date for which its elements were measured.</summary>
    public double ElementsJd { get; private set; }

    /// <summary>Julian dates between which it is on its way as the planets bend it; null while only its elements lead it.</summary>
    public DoubleRange? CertainDates { get; set; }

    /// <summary>It is drawn.</summary>
    public bool IsInView { get; set; }

    /// <summary>Of a thousand small bodies out of sight each is placed and looked at in every eighth frame. Whoever asks meanwhile has it worked out.</summary>
    public bool IsItsTurn => IsInView || (Id + Clock.Frame) % 8 == 0;

    public override Known PlaceKnown(double jd) =>
        (CertainDates is { } certain ? certain.Low <= jd && jd <= certain.High : Math.Abs(jd - ElementsJd) <= ElementsLast) ? Known.Well : Known.Roughly;

    public override float GetMagnitude(SkyObject sun, double jd, INavigator navigator) =>
        (float)SolarMagnitude.LitRock(AbsoluteMagnitude, this, sun, jd, navigator);

    /// <summary>Goes on with other elements.</summary>
    public void UpdateData(Ephemeris elements, IBodyMath bodyMath) => Go(elements, bodyMath, SolarConstructor.AccuracyOfSmallBodies, null);

    /// <summary>Goes on on the way that the planets have bent.</summary>
    public void Bend(BentWay way, IBodyMath bodyMath) => Go(way.Elements, bodyMath, SolarConstructor.AccuracyOfBentWays, way.Certain);

    private void Go(Ephemeris elements, IBodyMath bodyMath, double accuracy, DoubleRange? certainDates)
    {
        (ElementsJd, CertainDates) = (elements.JD, certainDates);
        Orbits[0].Replace(bodyMath, accuracy);
        ForgetPlace();
    }
}
