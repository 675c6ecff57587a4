/*
 * Joins an orbit, a rotation model and two frames into a BodyMath for each main body. The planets
 * and Pluto take the Sun as parent, and GetPosition turns their orbits by its equator; the Sun and
 * the Moon are placed straight in the ecliptic. The shared fields are built together at first use,
 * and the moons of Mars, Jupiter and Neptune draw on them. The Create methods give separate
 * models, which must be handed a Sun of the same thread.
 */
using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy;

/// <summary>The Sun, the planets, the Moon and Pluto: one shared model of each for the main thread, and new ones for anybody else.</summary>
public static class PrimaryPlanets
{
    /// <summary>
    /// Has to stay above the planets: static fields are filled from top to bottom, and a planet
    /// built earlier would get null for its Sun, on which BodyMeanEquatorFrame throws.
    /// </summary>
    public static readonly IBodyMath Sun = CreateSun();
    public static readonly IBodyMath Earth = CreateEarth(Sun);
    public static readonly IBodyMath Moon = CreateMoon();
    public static readonly IBodyMath Mercury = CreateMercury(Sun);
    public static readonly IBodyMath Venus = CreateVenus(Sun);
    public static readonly IBodyMath Mars = CreateMars(Sun);
    public static readonly IBodyMath Jupiter = CreateJupiter(Sun);
    public static readonly IBodyMath Saturn = CreateSaturn(Sun);
    public static readonly IBodyMath Uranus = CreateUranus(Sun);
    public static readonly IBodyMath Neptune = CreateNeptune(Sun);
    public static readonly IBodyMath Pluto = CreatePluto(Sun);

    /// <summary>Its pole is that of the ecliptic, so that the orbits of the planets, given in its equator, lie in the ecliptic.</summary>
    public static BodyMath CreateSun() => new(
        new SunOrbit(), new SimpleRotationModel(0, 90, 25.05f, ecliptic: true), BodyMath.EclipticFrame, BodyMath.EclipticFrame);

    /// <summary>
    /// The figures of this rotation model count from the Earth's equator, hence EquatorFrame, which
    /// GetEquatorOrientation multiplies in. With EclipticFrame that turn of 23.44 degrees would be
    /// missing and the pole would point elsewhere. The same holds for Venus and Mars.
    /// </summary>
    public static BodyMath CreateMercury(IBodyMath sun) => new(
        Theory("vsop87-mercury"),
        new IAUPrecessingRotationModel(281.0103, -0.0328, 61.4155, -0.0049, 329.5988, 6.1385108),
        BodyMath.EquatorFrame,
        sun);

    public static BodyMath CreateVenus(IBodyMath sun) => new(
        Theory("vsop87-venus"),
        new IAUPrecessingRotationModel(272.76, 0, 67.16, 0, 160.2, -1.4813688),
        BodyMath.EquatorFrame,
        sun);

    public static BodyMath CreateEarth(IBodyMath sun) => new(
        Theory("vsop87-earth"), new SEarthRotationModel(), BodyMath.EclipticFrame, sun);

    /// <summary>Its theory counts from the Earth and knows no parent's equator.</summary>
    public static BodyMath CreateMoon() => new(
        new LunarElp82Orbit(), new IAULunarRotationModel(), BodyMath.EquatorFrame, BodyMath.EclipticFrame);

    public static BodyMath CreateMars(IBodyMath sun) => new(
        Theory("vsop87-mars"),
        new IAUPrecessingRotationModel(317.68143, -0.1061, 52.8865, -0.0609, 176.63, 350.89198226),
        BodyMath.EquatorFrame,
        sun);

    /// <summary>
    /// The orbits of Jupiter's four moons follow the equator that this rotation gives, so a change
    /// to its figures tilts their paths too.
    /// </summary>
    public static BodyMath CreateJupiter(IBodyMath sun) => new(
        Theory("vsop87-jupiter"),
        new JupiterRotationModel(0.4135380208333333, 305.38, AstroConstants.J2000, 2.22f, 337.8f),
        BodyMath.EclipticFrame,
        sun);

    /// <summary>
    /// EclipticFrame is the identity, so the equator of the rotation model is taken over unchanged.
    /// </summary>
    public static BodyMath CreateSaturn(IBodyMath sun) => new(
        Theory("vsop87-saturn"),
        new UniformRotationModel(0.44400925916666667, 358.93f, AstroConstants.J2000, 28.052f, 169.528f),
        BodyMath.EclipticFrame,
        sun);

    public static BodyMath CreateUranus(IBodyMath sun) => new(
        Theory("vsop87-uranus"),
        new UniformRotationModel(0.7183333333333333, 331.13f, AstroConstants.J2000, 97.722f, 167.647f),
        BodyMath.EclipticFrame,
        sun);

    /// <summary>
    /// Larissa, Proteus and Nereid follow this equator; Triton does not.
    /// </summary>
    public static BodyMath CreateNeptune(IBodyMath sun) => new(
        Theory("vsop87-neptune"),
        new UniformRotationModel(0.67125, 228.66f, AstroConstants.J2000, 28.03f, 49.24f),
        BodyMath.EclipticFrame,
        sun);

    /// <summary>Pluto about the Sun; with Charon about their common centre it is in <c>PlutoSystem</c>.</summary>
    public static BodyMath CreatePluto(IBodyMath sun) => new(
        new PlutoSeriesOrbit(new EllipticalOrbit(
            4428386066.315085,
            0.2501753599414292,
            17.16199718711267,
            110.287812906307,
            113.3691987692342,
            37.59868860482319,
            90602.24500390254,
            2457218.0)),
        new SimpleRotationModel(300, 42.95f, 6.387206f),
        BodyMath.EclipticFrame,
        sun);

    /// <summary>
    /// An unknown name fails here and not later as a null orbit inside BodyMath. When a shared
    /// field is being filled, the exception surfaces as a TypeInitializationException, and then
    /// none of the shared bodies can be used.
    /// </summary>
    private static Orbit Theory(string name) =>
        VSOP87Orbits.CreateVSOP87Orbit(name) ?? throw new ArgumentException($"There is no theory {name}.", nameof(name));
}
