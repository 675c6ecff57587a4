using System.Numerics;

namespace Ostrel.Sky;

// The glare of the Sun is born in the air and in the eye, so it also lies over a Moon that stands before the Sun.
public partial class MoonSurface
{
    private static readonly PropertyId ColorId = "_Color", MainTexId = "_MainTex", GlareTexId = "_GlareTex",
        GlareColorId = "_GlareColor", GlarePlaceId = "_GlarePlace", GlareFromId = "_GlareFrom";

    // In radii of the Sun.
    private const float GlareFrom = 1.3f;

    private SceneObject? _glare;

    /// <returns>Whether it reaches the Moon.</returns>
    private bool WriteGlare(Material material)
    {
        if (!_glare.IsAlive())
            _glare = SceneObject.FindAny<SunGlare>()?.SceneObject;
        if (!_glare.IsAlive() || !_glare.ActiveInHierarchy || _glare.Get<MeshRenderer>() is not { Enabled: true, Material: { } light })
        {
            material.Set(GlareColorId, new Color(0, 0, 0, 0));
            return false;
        }
        material.Set(GlareTexId, light.Texture(MainTexId));
        var (tint, brightness) = (light.Color(ColorId), light.Float(BrightnessId));
        material.Set(GlareColorId, new Color(tint.R * brightness, tint.G * brightness, tint.B * brightness, tint.A));
        material.Set(GlareFromId, GlareFrom / _glare.LocalScale.X);
        var reach = _glare.WorldScale.X;
        material.Set(GlarePlaceId, new Vector4(_glare.Position, reach));

        var camera = Viewer.AstroToScene(Viewer.Position, timeData.Jd, true, false);
        var (toSun, toMoon) = (_glare.Position - camera, SceneObject.Position - camera);
        var apart = MathF.Atan2(Vector3.Cross(toSun, toMoon).Length(), Vector3.Dot(toSun, toMoon));
        return apart < MathF.Atan(reach / toSun.Length()) + MathF.Asin(Math.Min(SceneObject.WorldScale.X / toMoon.Length(), 1));
    }
}
