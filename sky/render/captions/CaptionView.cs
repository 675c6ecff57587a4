using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The view in single precision, to try many directions.</summary>
/// <param name="viewer">The one who looks.</param>
/// <param name="up">Over the letters of names.</param>
/// <param name="half">Of the picture, in pixels.</param>
internal readonly struct CaptionView(IViewer viewer, Vector2 up, Vector2 half)
{
    private readonly Vector3 _forward = (Vector3)viewer.Forward;
    private readonly float _cosine = (float)new ViewCone(viewer).Cosine;
    private readonly float _tan = (float)viewer.Tan;
    private readonly Quaternion _inverse = (Quaternion)QuaternionD.Conjugate(viewer.Rotation);

    /// <summary>Whether a name this many pixels below an object would stand on the screen.</summary>
    public bool Holds(Vector3 direction, float offset)
    {
        if (_cosine < 1 && Vector3.Dot(_forward, direction) < _cosine)
            return false;
        var v = Vector3.Transform(direction, _inverse);
        if (v.Z <= 0)
            return false;
        var place = (new Vector2(v.X, v.Y) * (half.Y / (_tan * v.Z))) - (up * offset);
        return place.X >= -half.X && place.X < half.X && place.Y >= -half.Y && place.Y < half.Y;
    }
}
