using System.Numerics;

namespace Ostrel;

/// <remarks>
/// A camera is given by its rotation and the tangent of half its vertical field of view. "Square" coordinates run from -1 at the lower edge to 1 at the
/// upper one, with the same unit across. What lies beside or behind the camera gives (0, 0, -1). The directions back into the world aren't normalised.
/// </remarks>
public static partial class MathEx
{
    private static readonly Vector3D _behind = new(0, 0, -1);

    public static Vector3D WorldToSquarePoint(Vector3D world, QuaternionD cameraRotation, double cameraTan)
    {
        var v = QuaternionD.Conjugate(cameraRotation) * world;
        if (v.Z <= 0)
        {
            return _behind;
        }

        var scale = 1 / (cameraTan * v.Z);
        return new(v.X * scale, v.Y * scale, 1);
    }

    public static Vector3D SquareToWorldPoint(Vector3D square, QuaternionD cameraRotation, double cameraTan) =>
        cameraRotation * new Vector3D(square.X * cameraTan, square.Y * cameraTan, 1);

    /// <summary>0 to 1 over the picture, from its lower left corner.</summary>
    public static Vector3D WorldToViewportPoint(Vector3D world, QuaternionD cameraRotation, double cameraTan)
    {
        var s = WorldToSquarePoint(world, cameraRotation, cameraTan);
        return s.Z <= 0 ? _behind : new(((s.X * SkyScreen.Height / SkyScreen.Width) + 1) / 2, (s.Y + 1) / 2, (s.Z + 1) / 2);
    }

    public static Vector3D ViewportToWorldPoint(Vector3D viewport, QuaternionD cameraRotation, double cameraTan) =>
        SquareToWorldPoint(new(((2 * viewport.X) - 1) * SkyScreen.Width / SkyScreen.Height, (2 * viewport.Y) - 1, 1), cameraRotation, cameraTan);

    /// <summary>Pixels from the lower left corner.</summary>
    public static Vector3D WorldToScreenPoint(Vector3D world, QuaternionD cameraRotation, double cameraTan)
    {
        var s = WorldToSquarePoint(world, cameraRotation, cameraTan);
        var half = SkyScreen.Height / 2.0;
        return s.Z <= 0 ? _behind : new((SkyScreen.Width / 2.0) + (s.X * half), half + (s.Y * half), 1);
    }

    public static Vector3D ScreenToWorldPoint(Vector3D screen, QuaternionD cameraRotation, double cameraTan) =>
        SquareToWorldPoint(new(((2 * screen.X) - SkyScreen.Width) / SkyScreen.Height, (2 * screen.Y / SkyScreen.Height) - 1, 1), cameraRotation, cameraTan);

    /// <summary>Pixels from the centre of a picture of this height.</summary>
    public static Vector3D WorldToScreenCenteredPoint(Vector3D world, QuaternionD cameraRotation, double cameraTan, double screenHeight)
    {
        var s = WorldToSquarePoint(world, cameraRotation, cameraTan);
        return s.Z <= 0 ? _behind : new(s.X * screenHeight / 2, s.Y * screenHeight / 2, 1);
    }

    public static Vector3D WorldToScreenCenteredPoint(Vector3D world, QuaternionD cameraRotation, double cameraTan) =>
        WorldToScreenCenteredPoint(world, cameraRotation, cameraTan, SkyScreen.Height);

    public static Vector3D ScreenCenteredToWorldPoint(Vector3D sc, QuaternionD cameraRotation, double cameraTan) =>
        SquareToWorldPoint(new(2 * sc.X / SkyScreen.Height, 2 * sc.Y / SkyScreen.Height, 1), cameraRotation, cameraTan);

    /// <summary>In halves of the picture's height, negative inside; the largest single-precision number for what is behind the camera.</summary>
    public static double DistanceFromScreenBorders(Vector3D screenCenteredPos)
    {
        if (screenCenteredPos.Z <= 0)
        {
            return float.MaxValue;
        }

        double halfWidth = SkyScreen.Width / 2.0, halfHeight = SkyScreen.Height / 2.0;
        return Math.Max(Math.Abs(screenCenteredPos.X) - halfWidth, Math.Abs(screenCenteredPos.Y) - halfHeight) / halfHeight;
    }

    /// <summary>For pixels from the centre.</summary>
    public static bool CheckIsOnScreen(Vector3 screenPos) =>
        MathF.Abs(screenPos.X) < SkyScreen.Width / 2f && MathF.Abs(screenPos.Y) < SkyScreen.Height / 2f;
}
