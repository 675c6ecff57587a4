using System.Numerics;

namespace Ostrel.Sky;

// The shadow that another body throws on this one: a cone of full shadow inside a cone of half shadow.
public partial class NewSolidSurface
{
    private const string ShadowKeyword = "SHADOW_1";

    private static readonly PropertyId TextureId = "_Shadow1Texture", SPId = "_Shadow1SP", SPNormalId = "_Shadow1SPNormal", SPDistanceId = "_Shadow1SPDistance",
        ShadowSizeId = "_Shadow1ShadowSize", PenumbraSizeId = "_Shadow1PenumbraSize",
        UmbraKId = "_Shadow1UmbraK", PenumbraKId = "_Shadow1PenumbraK", ReceiverId = "_ShadowSRPos";

    public void WriteShadows(SolarObject shadowObject, SolarObject lightObject, ReadOnlySpan<Material?> materials)
    {
        var (lightRadius, casterRadius, receiverRadius) = ((float)lightObject.Radius, (float)shadowObject.Radius, (float)bodyRadius);
        var (receiver, light, caster) = (ToScene(baseBody.bodyObject.Position), ToScene(Place(lightObject)), ToScene(Place(shadowObject)));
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
            material.Set(TextureId, shadowLut);
            material.Set(SPId, new Vector4(apex - (axis * along), 0));
            material.Set(SPNormalId, new Vector4(axis, 0));
            material.Set(SPDistanceId, along);
            material.Set(ShadowSizeId, penumbra);
            material.Set(PenumbraSizeId, penumbra - umbra);
            material.Set(UmbraKId, 0.5f / umbra);
            material.Set(PenumbraKId, 0.5f / (penumbra - umbra));
            material.Set(ReceiverId, new Vector4(receiver, 0));
            material.Keyword(ShadowKeyword, true);
        }
    }

    public static void DisableShadows(ReadOnlySpan<Material?> materials)
    {
        foreach (var material in materials)
            material?.Keyword(ShadowKeyword, false);
    }

    private double bodyRadius => baseBody.bodyObject.Radius;
    private Vector3D Place(SolarObject one) => one.GetPosition(timeData.Jd, SkyCoreBase.Navigator);
    private Vector3 ToScene(Vector3D position) => Viewer.AstroToScene(position, timeData.Jd, true, false);
}
