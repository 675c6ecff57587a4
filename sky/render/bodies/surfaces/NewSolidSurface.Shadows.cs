using System.Numerics;

namespace Ostrel.Sky;

// The shadow that another body throws on this one: a cone of full shadow inside a cone of half shadow.
public partial class NewSolidSurface
{
    private const string ShadowKeyword = "SHADOW_1";

    private static readonly PropertyId _textureId = "_Shadow1Texture", _spId = "_Shadow1SP", _spNormalId = "_Shadow1SPNormal", _spDistanceId = "_Shadow1SPDistance",
        _shadowSizeId = "_Shadow1ShadowSize", _penumbraSizeId = "_Shadow1PenumbraSize",
        _umbraKId = "_Shadow1UmbraK", _penumbraKId = "_Shadow1PenumbraK", _receiverId = "_ShadowSRPos";

    public void WriteShadows(SolarObject shadowObject, SolarObject lightObject, ReadOnlySpan<Material?> materials)
    {
        var (lightRadius, casterRadius, receiverRadius) = ((float)lightObject.Radius, (float)shadowObject.Radius, (float)BodyRadius);
        var (receiver, light, caster) = (ToScene(BaseBody.BodyObject.Position), ToScene(Place(lightObject)), ToScene(Place(shadowObject)));
        var toLight = Vector3.Distance(light, caster);
        if (toLight >= Vector3.Distance(light, receiver))
        {
            // It stands between the light and the caster.
            DisableShadows(materials);
            return;
        }

        var alpha = MathF.Asin((lightRadius - casterRadius) / toLight);
        var behind = Vector3.Distance(receiver, caster);
        var umbra = alpha == 0 ? casterRadius : MathF.Abs((casterRadius / alpha) - (behind - receiverRadius)) * MathF.Tan(alpha);

        // Where the edges of the half shadow cross, between light and caster.
        var apex = caster + ((light - caster) * casterRadius / (lightRadius + casterRadius));
        var beta = MathF.Asin(casterRadius / Vector3.Distance(apex, caster));
        var penumbra = (behind * MathF.Tan(beta)) + casterRadius;
        var along = Vector3.Distance(receiver, apex) * MathF.Cos(beta);
        var axis = (light - caster) / toLight;
        foreach (var material in materials)
        {
            if (material == null)
                continue;
            material.Set(_textureId, ShadowLut);
            material.Set(_spId, new Vector4(apex - (axis * along), 0));
            material.Set(_spNormalId, new Vector4(axis, 0));
            material.Set(_spDistanceId, along);
            material.Set(_shadowSizeId, penumbra);
            material.Set(_penumbraSizeId, penumbra - umbra);
            material.Set(_umbraKId, 0.5f / umbra);
            material.Set(_penumbraKId, 0.5f / (penumbra - umbra));
            material.Set(_receiverId, new Vector4(receiver, 0));
            material.Keyword(ShadowKeyword, true);
        }
    }

    public static void DisableShadows(ReadOnlySpan<Material?> materials)
    {
        foreach (var material in materials)
            material?.Keyword(ShadowKeyword, false);
    }

    private double BodyRadius => BaseBody.BodyObject.Radius;
    private Vector3D Place(SolarObject one) => one.GetPosition(TimeData.Jd, SkyCoreBase.Navigator);
    private Vector3 ToScene(Vector3D position) => Viewer.AstroToScene(position, TimeData.Jd, true, false);
}
