using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>A figure whose lines are rows of dots that grow denser with the zoom. It is built beside the frames.</summary>
public sealed class NxProStarGraph : StarGraph
{
    // Dots of the first level for each point of a line at 60 degrees.
    private const float BaseFrequency = 0.3f;
    private const float MuteCoefficient = 0.5f;
    private const float SlowestMuteFrame = 0.025f;

    // The share of their light from which one notices its stars.
    private const float Noticed = 0.3f;

    private static readonly PropertyId _alphaId = "_Alpha", _colorId = "_Color", _selectedColorId = "_SelectedColor", _widthId = "_Width", _levelId = "_Level";

    private BoolState? _magnifyStarsWhenSelected;
    private float _initialStarBaseScale;
    private float _initialSelectedScale;
    private float _lineAlpha;
    private float _muteAlpha = 1;
    private float _sideWhenBuilt;
    private QuadData _stars = new();
    private QuadData _lines = new();
    private Action? _finishBuilding;

    /// <summary>Twice the tangent of half the usual field of view.</summary>
    public static double BaseTan { get; } = 2 * Math.Tan(double.DegreesToRadians(30));

    /// <summary>Set by its creator: whether it shall be seen, and whether with lines.</summary>
    public bool TargetVisibility { get; set; }
    public bool LineVisibility { get; set; }

    /// <summary>One sees its stars, also those that are too faint for the star field.</summary>
    public bool AreStarsSeen { get; private set; }

    /// <summary>Points along the longer side of the screen: the lines reach across as many.</summary>
    private static float Side => Math.Max(SkyScreen.Width, SkyScreen.Height) / Utils.NotRoundedPixelScale(1);

    public override void Set(Constellation constellation, ITimeData? timeData, IViewer viewer, IInfoState? infoState)
    {
        Remember(constellation, timeData, viewer, infoState);
        if (CreateGraph(constellation.StarPairs) is not { } graph)
            return;

        // Whatever may change is read here; the rest is arithmetic.
        var (directions, center) = (Directions(graph), Center());
        var (screen, pixelScale) = (new Vector2(SkyScreen.Width, SkyScreen.Height), Utils.NotRoundedPixelScale(1));
        _sideWhenBuilt = Side;
        var work = Task.Run(Build);
        _finishBuilding = () =>
        {
            _finishBuilding = null;
            Finish(graph, work.GetAwaiter().GetResult());
            (_stars, _lines) = (new(), new());
        };
        Run(WaitFor(work));

        StarGraphLayout Build()
        {
            var layout = MakeLayout(graph, directions, center);
            _stars = StarGraphQuads.Stars(graph, layout);
            _lines = StarGraphQuads.Lines(graph, layout, screen, pixelScale, BaseFrequency);
            return layout;
        }

        IEnumerator WaitFor(Task build)
        {
            yield return build;
            _finishBuilding?.Invoke();
        }
    }

    public void UpdateParameters(bool imageVisible, float magnitude, bool force)
    {
        // A picture that is taken at once can't wait for the lines.
        if (force)
            _finishBuilding?.Invoke();
        UpdateParameters(TargetVisibility, imageVisible, magnitude, force);
        MathEx.GoTo(ref _lineAlpha, LineVisibility ? 1 : 0, FadeStep(force));
        if (force)
            ShowAtOnce();
    }

    protected override void OnCreate()
    {
        _magnifyStarsWhenSelected = ServiceInitializer.Instance<ISkySettings>()?.MagnifyStarsWhenConstellationSelected;
        if (_magnifyStarsWhenSelected == null)
            return;
        (_initialStarBaseScale, _initialSelectedScale) = (StarBaseScale, StarSelectedScale);
        _magnifyStarsWhenSelected.ValueChanged += OnMagnifyStarsSettingsChanged;
        OnMagnifyStarsSettingsChanged();
    }

    protected override void OnDestroy()
    {
        if (_magnifyStarsWhenSelected != null)
            _magnifyStarsWhenSelected.ValueChanged -= OnMagnifyStarsSettingsChanged;
        base.OnDestroy();
    }

    protected override Mesh? CreateVerticesMesh() => _stars.Count > 0 ? _stars.ToMesh("Stars of a figure") : null;
    protected override Mesh? CreateLinesMesh() => _lines.Count > 0 ? _lines.ToMesh("Lines of a figure") : null;
    protected override Mesh? CreateFakeStarsMesh() => null;

    protected override void SetColors(IViewer viewer, float fade, float size)
    {
        var field = viewer.UniversalFieldOfView;
        var isMuted = SkyCoreBase.SelectedObject is Constellation { IsAsterism: true } asterism && asterism != Constellation;
        MathEx.GoTo(ref _muteAlpha, isMuted ? MuteCoefficient : 1, Math.Max(Clock.Delta, SlowestMuteFrame));
        if (LinesRenderer?.Material is { } lines)
        {
            var alpha = Constellation!.ScaleBrightness(field) * _lineAlpha * _muteAlpha;
            lines.Set(_alphaId, alpha);
            lines.Set(_colorId, ConstellationColors.Lines);
            lines.Set(_selectedColorId, ConstellationColors.LinesSelected);
            lines.Set(_widthId, LineBaseWidth * Utils.PixelScale(1));

            // A window that has grown pulls the dots apart, as coming closer does.
            var level = DotLevel(field) + MathF.Log2(Side / _sideWhenBuilt);
            lines.Set(_levelId, level);
            LinesRenderer.Quads = alpha > 0 && LinesRenderer.Mesh is { } dots ? StarGraphQuads.DotsUpTo(level, dots.Tangents) : 0;
        }
        var color = ConstellationColors.Stars;
        var left = color.A * Alpha * Math.Clamp((field - 0.01f) / 0.99f, 0, 1) * _muteAlpha * (SkyBehind.Atmosphere?.StarsLeft ?? 1);
        AreStarsSeen = left >= Noticed;
        if (VerticesRenderer == null)
            return;
        VerticesRenderer.Material?.Set(_colorId, color with { A = left });
        VerticesRenderer.Quads = left > 0 ? -1 : 0;
    }

    /// <summary>Which rows of dots are drawn: one more each time the view comes closer by half.</summary>
    public static float DotLevel(float fieldOfView) => (float)Math.Log2(BaseTan / Math.Tan(double.DegreesToRadians(fieldOfView) / 2));

    private void OnMagnifyStarsSettingsChanged() =>
        (StarBaseScale, StarSelectedScale) = _magnifyStarsWhenSelected!.Value ? (_initialStarBaseScale, _initialSelectedScale) : (1, 1);
}
