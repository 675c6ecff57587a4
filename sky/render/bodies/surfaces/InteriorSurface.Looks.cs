namespace Ostrel.Sky;

// Both parts wear the ground of the body, which they follow in every frame: it may get finer pictures while it is hidden.
public partial class InteriorSurface
{
    // A picture of clouds runs once round in so many seconds.
    private const double RoundSeconds = 20 / 0.07;

    private static readonly PropertyId _offsetFactorId = "_OffsetFactor", _ringShadowId = "shadowTexture", _cloudsTexId = "_CloudsTex", _animPhaseId = "_AnimPhase";

    private readonly List<Material> _materials = [];

    private void InitSurfaces()
    {
        if (_materials.Count > 0 || _owner?.MeshRenderer?.SharedMaterial is not { } ground)
            return;
        foreach (var renderer in (ReadOnlySpan<MeshRenderer>)[O1Renderer, O2Renderer])
        {
            var skin = new Material(ground);
            _materials.Add(skin);
            renderer.SharedMaterials[SkinIndex] = skin;
        }

        // The light of a star: the ground's own rests with the ground.
        if (_owner.SceneObject.Get<NxProEffectSun>() is { } its)
            O1.Add<NxProEffectSun>(effect => (effect.MaskShader, effect.SimpleShader) = (its.MaskShader, its.SimpleShader));
    }

    private void FollowOwner()
    {
        if (_owner?.MeshRenderer?.SharedMaterial is not { } ground)
            return;
        foreach (var skin in _materials)
        {
            skin.Follow(ground, []);

            // No ring throws its shadow inside.
            skin.Set(_ringShadowId, (Texture?)null);
            if (_owner is NewStarSurface star)
                skin.Set(_animPhaseId, NewStarSurface.AnimationPhase((float)Clock.Game / star.AnimationSpeed));
        }
        _materials[1].Set(_offsetFactorId, 1);
    }

    /// <summary>The wedge's picture moves back while it turns: each place keeps its own ground.</summary>
    private void SlidePictures()
    {
        var turn = O2.LocalRotation;
        var degrees = float.RadiansToDegrees(2 * MathF.Atan2(turn.Y, turn.W));
        var back = (degrees < 0 ? degrees + 360 : degrees) / -360;
        var clouds = (float)Math.IEEERemainder(Clock.SinceScene / RoundSeconds, 1);
        _materials[0].SetOffset(_cloudsTexId, new(clouds, 0));
        _materials[1].SetOffset(_mainTexId, new(back, 0));
        _materials[1].SetOffset(_cloudsTexId, new(back + clouds, 0));
    }
}
