namespace Ostrel.Sky;

// Both parts wear the ground of the body, which they follow in every frame: it may get finer pictures while it is hidden.
public partial class InteriorSurface
{
    // A picture of clouds runs once round in so many seconds.
    private const double RoundSeconds = 20 / 0.07;

    private static readonly PropertyId OffsetFactorId = "_OffsetFactor", RingShadowId = "shadowTexture", CloudsTexId = "_CloudsTex", AnimPhaseId = "_AnimPhase";

    private readonly List<Material> _materials = [];

    private void InitSurfaces()
    {
        if (_materials.Count > 0 || owner?.meshRenderer?.SharedMaterial is not { } ground)
            return;
        foreach (var renderer in (ReadOnlySpan<MeshRenderer>)[o1Renderer, o2Renderer])
        {
            var skin = new Material(ground);
            _materials.Add(skin);
            renderer.SharedMaterials[SkinIndex] = skin;
        }

        // The light of a star: the ground's own rests with the ground.
        if (owner.SceneObject.Get<NxProEffectSun>() is { } its)
            o1.Add<NxProEffectSun>(effect => (effect.maskShader, effect.simpleShader) = (its.maskShader, its.simpleShader));
    }

    private void FollowOwner()
    {
        if (owner?.meshRenderer?.SharedMaterial is not { } ground)
            return;
        foreach (var skin in _materials)
        {
            skin.Follow(ground, []);

            // No ring throws its shadow inside.
            skin.Set(RingShadowId, (Texture?)null);
            if (owner is NewStarSurface star)
                skin.Set(AnimPhaseId, NewStarSurface.AnimationPhase((float)Clock.Game / star.AnimationSpeed));
        }
        _materials[1].Set(OffsetFactorId, 1);
    }

    /// <summary>The wedge's picture moves back while it turns: each place keeps its own ground.</summary>
    private void SlidePictures()
    {
        var turn = o2.LocalRotation;
        var degrees = float.RadiansToDegrees(2 * MathF.Atan2(turn.Y, turn.W));
        var back = (degrees < 0 ? degrees + 360 : degrees) / -360;
        var clouds = (float)Math.IEEERemainder(Clock.SinceScene / RoundSeconds, 1);
        _materials[0].SetOffset(CloudsTexId, new(clouds, 0));
        _materials[1].SetOffset(MainTexId, new(back, 0));
        _materials[1].SetOffset(CloudsTexId, new(back + clouds, 0));
    }
}
