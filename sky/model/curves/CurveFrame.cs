using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The frame in which a curve stands still, at one moment: the observer's horizon, or the stars.</summary>
/// <param name="Rotation">From the frame into the sky.</param>
/// <param name="Origin">From the centre of the home body.</param>
public readonly record struct CurveFrame(QuaternionD Rotation, Vector3D Origin)
{
    public static CurveFrame At(double jd, INavigator navigator, bool isHorizontal) =>
        isHorizontal ? new(navigator.LookRotation(jd), navigator.Position(jd)) : new(QuaternionD.Identity, Vector3D.Zero);

    /// <summary>From a place in the frame to one in the sky.</summary>
    public Vector3D ToSky(Vector3D position) => (Rotation * position) + Origin;

    /// <summary>The way back.</summary>
    public Vector3D FromSky(Vector3D position) => QuaternionD.Conjugate(Rotation) * (position - Origin);
}
