/*
 * Keeps a loaded model on the place, rotation and scale of _santa, and reacts when that object
 * becomes the selected one. OnCreate starts the loader, LoadingComplete picks the renderer and the
 * trails out of the loaded model, and from then on UpdateSanta does the work of each frame: place,
 * space of the trails, colours, music, sparks. The trails draw in _worldSpace, a sibling of this
 * object. While the figure is selected the music may be faded out, and RestoreMusic must bring it
 * back on deselection and on destruction.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Draws the figure of the season with the two trails that it leaves, and lets it be heard when it is chosen.</summary>
[Order(-200)]
public sealed class SantaSceneObject : Component
{
    private const string Anchor = "SantaWorldSpace";
    private const float OwnVolume = 0.3f, FadeSeconds = 0.5f, SmallestChange = 1e-10f;

    private static readonly PropertyId _colorId = "_Color", _lightDirId = "_LightDir";

    private readonly AnimatedFloat _fade = new();
    private Santa? _santa;
    private IAudio? _audio;
    private SoundPlayer? _audioSource;
    private TemplateResourceLoaderObject? _loader;
    private MeshRenderer? _santaModelRenderer;
    private ParticleTrail[] _trails = [];
    private SceneObject? _worldSpace;
    private SkyObject? _lastSelectedObject;
    private Color _lastColor = new(0, 0, 0, 0), _lastParticleColor = new(0, 0, 0, 0);
    private float _baseEmissionRate;
    private float _lastVolume;
    private bool _isMusicFaded;

    /// <summary>Set by the creator.</summary>
    public IViewer? Viewer { get; set; }
    public IInfoState? InfoState { get; set; }

    protected override void OnCreate()
    {
        SceneObject.Name = "Santa";
        (_santa, _audio) = (ServiceInitializer.Instance<ISantaObjects>()?.Santa, ServiceInitializer.Instance<IAudio>());
        (_audioSource, _loader) = (SceneObject.Get<SoundPlayer>(), SceneObject.Get<TemplateResourceLoaderObject>());
        if (_loader == null)
            return;
        // Set before loading starts, so that it is in place however soon loading ends.
        _loader.LoadingComplete = LoadingComplete;
        _loader.LoadResources();
    }

    // After the camera.
    protected override void OnLateUpdate() => UpdateSanta();

    protected override void OnDestroy()
    {
        // The fade is driven from here, so without this the music would stay silent after the
        // figure is gone.
        RestoreMusic();
        if (_worldSpace.IsAlive())
            _worldSpace!.Destroy();
    }

    private void LoadingComplete(int lod)
    {
        // This name and those of the trails below are given in SantaTemplates.Everything. The
        // model must be found, while a missing trail is just left out.
        var model = _loader!.LodInstance!.Find("santa_model")!;
        _loader.LodInstance.SetLayer(SceneObject.Layer);
        _santaModelRenderer = model.Get<MeshRenderer>();
        _santaModelRenderer?.Material?.Set(_lightDirId, new Vector4(0, 0, 1, 0));
        _trails = [.. new[] { "Particle System Left", "Particle System Right" }.Select(name => model.Find(name)?.Get<ParticleTrail>()).OfType<ParticleTrail>()];
        // Read before UpdateSanta can raise the rate, or the boost would build on a boosted value.
        _baseEmissionRate = _trails.FirstOrDefault()?.EmissionRate ?? 0;
        UpdateSanta();
    }

    private void UpdateSanta()
    {
        if (_santa == null || Viewer == null || _loader?.IsReady() != true)
            return;
        SceneObject.LocalPosition = Viewer.AstroToScene(_santa.Position, fixedCameraMode: true);
        SceneObject.LocalRotation = Viewer.AstroToScene((QuaternionD)_santa.Rotation, fixedCameraMode: true);
        SceneObject.LocalScale = _santa.Scale;
        UpdateWorldSpace();

        var isSelected = SkyCoreBase.SelectedObject == _santa;
        UpdateColors(isSelected);
        if (_fade.Processing && _audio != null)
            _audio.Volume = _fade.Update(Clock.Delta);
        // Acts only in the frame in which the selection arrives. Later frames of the same
        // selection take neither branch, so the sound does not start over.
        if (isSelected && _lastSelectedObject != _santa)
        {
            _santa.Accelerate();
            if (_audio != null && _audio.IsSoundsOn?.Invoke() != false)
                PlayOwnSound();
        }
        else if (!isSelected)
            RestoreMusic();
        _lastSelectedObject = SkyCoreBase.SelectedObject;

        if (_santa.Boost <= 0)
            return;
        // With a base of 40, a boost of 2 gives (2 * 0.5 + 1) * 40 = 80 sparks a second in 80
        // slots, so a slot is used again after about one second.
        var rate = ((_santa.Boost * 0.5f) + 1) * _baseEmissionRate;
        foreach (var trail in _trails)
            (trail.MaxParticles, trail.EmissionRate) = ((int)rate, rate);
    }

    private void UpdateColors(bool isSelected)
    {
        var (color, share) = (VisualState.GetColorByKey?.Invoke("SantaColor", null) ?? Styles.Instance.ColorByKey("SantaColor"), InfoState?.Fade ?? 1);
        color = color with { A = isSelected ? 1 : share };
        // The colour is remembered inside the conditional call: as long as there is no material,
        // _lastColor stays as it was and the next frame tries again.
        if (Differ(color, _lastColor))
            _santaModelRenderer?.Material?.Set(_colorId, _lastColor = color);
        // Unselected at a share of 0.5, the model has alpha 0.5 and the sparks half the colour
        // with alpha 0.25; selected, the alphas are 1 and 0.5.
        color = new(color.R * share, color.G * share, color.B * share, color.A * share);
        if (!Differ(color, _lastParticleColor))
            return;
        _lastParticleColor = color;
        foreach (var trail in _trails)
            trail.StartColor = color;
    }

    /// <summary>The trails stay where they are in the sky while the camera turns.</summary>
    private void UpdateWorldSpace()
    {
        // A trail emits nothing before it has this space, so it is handed over as soon as it is
        // found or made.
        if (!_worldSpace.IsAlive())
        {
            _worldSpace = SceneObject.Parent?.Find(Anchor) ?? new SceneObject(Anchor, SceneObject.Parent);
            foreach (var trail in _trails)
                trail.SimulationSpace = _worldSpace;
        }
        (_worldSpace!.Position, _worldSpace.Rotation) = (Vector3.Zero, Viewer!.AstroToScene(QuaternionD.Identity, true));
    }

    private void PlayOwnSound()
    {
        if (_audioSource != null)
            _audioSource.Volume = OwnVolume;
        _audioSource?.Play();
        (_lastVolume, _isMusicFaded) = (_audio!.Volume, true);
        _fade.StartAnimation(0, _lastVolume, Curve.NonLinear, FadeSeconds);
    }

    /// <summary>Also when the own sound has ended long ago.</summary>
    private void RestoreMusic()
    {
        if (!_isMusicFaded || _audio == null)
            return;
        // The volume jumps back at once, so a new selection stores the full volume and not one
        // from the middle of a fade.
        _isMusicFaded = false;
        _audioSource?.Stop();
        // Replaces a fade that may still run, which would otherwise pull the volume down again in
        // the next frame.
        _fade.StartAnimation(_lastVolume, _lastVolume, Curve.Linear, 0);
        _audio.Volume = _lastVolume;
    }

    /// <summary>
    /// Compares squared distances, so 1e-10 means a distance of 0.00001 over all four channels.
    /// </summary>
    private static bool Differ(Color a, Color b) => Vector4.DistanceSquared(new(a.R, a.G, a.B, a.A), new(b.R, b.G, b.B, b.A)) >= SmallestChange;
}
