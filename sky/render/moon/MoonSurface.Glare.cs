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

    private void WriteGlare(Material material)
    {
        if (!_glare.IsAlive())
            _glare = SceneObject.FindAny<SunGlare>()?.SceneObject;
        if (!_glare.IsAlive() || !_glare.ActiveInHierarchy || _glare.Get<MeshRenderer>() is not { Enabled: true, Material: { } light })
        {
            material.Set(GlareColorId, new Color(0, 0, 0, 0));
            return;
        }
        material.Set(GlareTexId, light.Texture(MainTexId));
        var (tint, brightness) = (light.Color(ColorId), light.Float(BrightnessId));
        material.Set(GlareColorId, new Color(tint.R * brightness, tint.G * brightness, tint.B * brightness, tint.A));
        material.Set(GlareFromId, GlareFrom / _glare.LocalScale.X);
        material.Set(GlarePlaceId, new Vector4(_glare.Position, _glare.WorldScale.X));
    }
}
