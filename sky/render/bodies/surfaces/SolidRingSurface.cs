using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The ground of a planet on which its rings throw their shadow.</summary>
public class SolidRingSurface : SolidSurface
{
    private static readonly PropertyId _shadowMatrixId = "shadowMatrix";
    private static readonly PropertyId _shadowValuesId = "shadowValues";
    private static readonly PropertyId _shadowTextureId = "shadowTexture";

    /// <summary>Set in the template: the opacity of the rings from the inner to the outer edge, and these edges in Earth radii.</summary>
    public Texture? ShadowTexture { get; set; }
    public float MaxRingRadius { get; set; } = 40;
    public float MinRingRadius { get; set; } = 20;

    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        if (LoadedMaterial is not { } material)
            return;
        // From the globe as it is drawn, flattened; where bodies are drawn enlarged, the rings grow with the globe, so its true radius counts.
        var sun = ToSurface(ToSun);
        var toCircle = CalculateCircleShadowMatrix(MaxRingRadius, Vector3.Zero, Vector3.UnitY, sun, Vector3.Zero, (float)(1 / SolarObject.Radius));
        material.Set(_shadowMatrixId, toCircle * Matrix4.Scale(SceneObject.LocalScale));
        var share = MinRingRadius / MaxRingRadius;
        material.Set(_shadowValuesId, new Vector4(share, Reciprocal(1 - share), MaxRingRadius + 1, 0));
        material.Set(_shadowTextureId, ShadowTexture);
    }

    /// <summary>Carries a point into the frame of a circle as seen from the light, where its edge has the distance 1 from the middle.</summary>
    public static Matrix4 CalculateCircleShadowMatrix(float occluderRadius, Vector3 occluderPosition,
        Vector3 occluderUp, Vector3 lightSourcePosition, Vector3 receiverPosition,
        float uniformScale)
    {
        var look = Quaternion_LookRotation(lightSourcePosition - occluderPosition);
        var up = Vector3.Transform(occluderUp, Quaternion.Conjugate(look));
        var turn = look * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.Atan2(up.X, up.Y));
        var size = occluderRadius * uniformScale;

        // Edge-on the circle is a line; an inverse needs it a little open.
        var open = MathF.Abs(up.Z) < 1e-4f ? 1e-4f : up.Z;
        return Matrix4.Place(receiverPosition, turn, new Vector3(size, -open * size, uniformScale)).Inverse;
    }

    public static float Reciprocal(float v) => v == 0 ? 0 : 1 / v;

    public static Quaternion Quaternion_LookRotation(Vector3 dir) =>
        dir.Length() > 0 ? (Quaternion)QuaternionD.LookRotation(Vector3.Normalize(dir)) : Quaternion.Identity;
}
