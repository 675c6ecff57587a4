using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Draws the figure of the season with the two trails that it leaves, and lets it be heard when it is chosen.</summary>
[Order(-200)]
public sealed class SantaSceneObject : Component
{
    private const string Anchor = "SantaWorldSpace";
    private const float OwnVolume = 0.3f, FadeSeconds = 0.5f, SmallestChange = 1e-10f;

    private static readonly PropertyId ColorId = "_Color", LightDirId = "_LightDir";

    private readonly AnimatedFloat fade = new();
    private Santa? santa;
    private IAudio? audio;
    private SoundPlayer? audioSource;
    private TemplateResourceLoaderObject? _loader;
    private MeshRenderer? santaModelRenderer;
    private ParticleTrail[] _trails = [];
    private SceneObject? worldSpace;
    private SkyObject? lastSelectedObject;
    private Color lastColor = new(0, 0, 0, 0), lastParticleColor = new(0, 0, 0, 0);
    private float baseEmissionRate;
    private float lastVolume;
    private bool _isMusicFaded;

    /// <summary>Set by the creator.</summary>
    public IViewer? Viewer { get; set; }
    public IInfoState? InfoState { get; set; }

    protected override void OnCreate()
    {
        SceneObject.Name = "Santa";
        (santa, audio) = (ServiceInitializer.Instance<ISantaObjects>()?.Santa, ServiceInitializer.Instance<IAudio>());
        (audioSource, _loader) = (SceneObject.Get<SoundPlayer>(), SceneObject.Get<TemplateResourceLoaderObject>());
        if (_loader == null)
            return;
        _loader.LoadingComplete = LoadingComplete;
        _loader.LoadResources();
    }

    // After the camera.
    protected override void OnLateUpdate() => UpdateSanta();

    protected override void OnDestroy()
    {
        RestoreMusic();
        if (worldSpace.IsAlive())
            worldSpace!.Destroy();
    }

    private void LoadingComplete(int lod)
    {
        var model = _loader!.LodInstance!.Find("santa_model")!;
        _loader.LodInstance.SetLayer(SceneObject.Layer);
        santaModelRenderer = model.Get<MeshRenderer>();
        santaModelRenderer?.Material?.Set(LightDirId, new Vector4(0, 0, 1, 0));
        _trails = [.. new[] { "Particle System Left", "Particle System Right" }.Select(name => model.Find(name)?.Get<ParticleTrail>()).OfType<ParticleTrail>()];
        baseEmissionRate = _trails.FirstOrDefault()?.EmissionRate ?? 0;
        UpdateSanta();
    }

    private void UpdateSanta()
    {
        if (santa == null || Viewer == null || _loader?.IsReady() != true)
            return;
        SceneObject.LocalPosition = Viewer.AstroToScene(santa.Position, fixedCameraMode: true);
        SceneObject.LocalRotation = Viewer.AstroToScene((QuaternionD)santa.rotation, fixedCameraMode: true);
        SceneObject.LocalScale = santa.scale;
        UpdateWorldSpace();

        var isSelected = SkyCoreBase.SelectedObject == santa;
        UpdateColors(isSelected);
        if (fade.Processing && audio != null)
            audio.Volume = fade.Update(Clock.Delta);
        if (isSelected && lastSelectedObject != santa)
        {
            santa.Accelerate();
            if (audio != null && audio.IsSoundsOn?.Invoke() != false)
                PlayOwnSound();
        }
        else if (!isSelected)
            RestoreMusic();
        lastSelectedObject = SkyCoreBase.SelectedObject;

        if (santa.boost <= 0)
            return;
        var rate = ((santa.boost * 0.5f) + 1) * baseEmissionRate;
        foreach (var trail in _trails)
            (trail.MaxParticles, trail.EmissionRate) = ((int)rate, rate);
    }

    private void UpdateColors(bool isSelected)
    {
        var (color, share) = (VisualState.GetColorByKey?.Invoke("SantaColor", null) ?? Styles.Instance.ColorByKey("SantaColor"), InfoState?.Fade ?? 1);
        color = color with { A = isSelected ? 1 : share };
        if (Differ(color, lastColor))
            santaModelRenderer?.Material?.Set(ColorId, lastColor = color);
        color = new(color.R * share, color.G * share, color.B * share, color.A * share);
        if (!Differ(color, lastParticleColor))
            return;
        lastParticleColor = color;
        foreach (var trail in _trails)
            trail.StartColor = color;
    }

    /// <summary>The trails stay where they are in the sky while the camera turns.</summary>
    private void UpdateWorldSpace()
    {
        if (!worldSpace.IsAlive())
        {
            worldSpace = SceneObject.Parent?.Find(Anchor) ?? new SceneObject(Anchor, SceneObject.Parent);
            foreach (var trail in _trails)
                trail.SimulationSpace = worldSpace;
        }
        (worldSpace!.Position, worldSpace.Rotation) = (Vector3.Zero, Viewer!.AstroToScene(QuaternionD.identity, true));
    }

    private void PlayOwnSound()
    {
        if (audioSource != null)
            audioSource.Volume = OwnVolume;
        audioSource?.Play();
        (lastVolume, _isMusicFaded) = (audio!.Volume, true);
        fade.StartAnimation(0, lastVolume, Curve.NonLinear, FadeSeconds);
    }

    /// <summary>Also when the own sound has ended long ago.</summary>
    private void RestoreMusic()
    {
        if (!_isMusicFaded || audio == null)
            return;
        _isMusicFaded = false;
        audioSource?.Stop();
        fade.StartAnimation(lastVolume, lastVolume, Curve.Linear, 0);
        audio.Volume = lastVolume;
    }

    private static bool Differ(Color a, Color b) => Vector4.DistanceSquared(new(a.R, a.G, a.B, a.A), new(b.R, b.G, b.B, b.A)) >= SmallestChange;
}
