using System.Numerics;
using Ostrel.Sky.Atlas;

namespace Ostrel.Sky;

/// <summary>The names on a body's ground: those that can be read at its size on the screen.</summary>
/// <remarks>A name's mesh is made when it first comes into view, and all that are there are joined anew only when others are.</remarks>
public class AtlasSurface : BaseSurface
{
    private const float SmallestSize = 0.1f, LargestSize = 1.7f;

    // From this scale on the body reaches far beyond the window, and only what faces the viewer near the middle is shown.
    private const float CloseScale = 2, LeastCosine = 0.5f;

    // Each takes some hundredths of a millisecond.
    private const int NewInFrame = 3;

    // Edges are made for one size: a globe that has grown or shrunk by this share needs others.
    private const float RejoinedAt = 0.2f;

    private const string NoFeature = "Scene";

    private static readonly PropertyId _scaleId = "PSS", _alphaId = "_Alpha", _colorId = "_Color", _textureId = "_MainTex";

    private readonly AnimatedFloat _showAlpha = new();
    private readonly List<Mesh> _joined = [];
    private Label[] _all = [];
    private JoinedLabels? _labels;
    private bool _shouldUpdateUV;

    /// <summary>Behind the last one that is shown.</summary>
    private int _end;
    private float _joinedScale;
    private float _alpha;

    /// <summary>Set in the template, as all that follows.</summary>
    public Font Font { get; set; } = null!;

    /// <summary>Pixels of the glyphs that are drawn smaller or larger on the globe.</summary>
    public int FontSize { get; set; }

    /// <summary>Style key.</summary>
    public string ColorTag { get; set; } = "TextColor";

    /// <summary>Seconds.</summary>
    public float AnimationTime { get; set; } = 1;

    public override bool IsReady => true;

    /// <summary>What can be read now, also beside the window.</summary>
    public IEnumerable<FeatureData> ShownFeatures => _all.Where(static it => it.IsShown).Select(static it => it.Feature);

    /// <param name="scale">The body's diameter by twice the longer side of the window.</param>
    /// <param name="size">Of the label, in radii.</param>
    /// <param name="ahead">Cosine between the view and the way to the feature.</param>
    /// <param name="away">Cosine between the ground's normal and the way to the body: -1 in the middle of its disc.</param>
    public static bool IsSeen(float scale, float size, float ahead, float away) =>
        scale * size is >= SmallestSize and <= LargestSize && (scale < CloseScale || (ahead >= LeastCosine && away <= -LeastCosine));

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        if (ServiceInitializer.Instance<ISkyObjectsInfoProvider>() is { } info && !info.GetAtlasAvailability(SolarObject))
            return;
        AtlasProvider.Instance.LoadAtlasForPlanet(SolarObject.Name ?? "", (float)SolarObject.Radius);
        var atlas = AtlasProvider.Instance.CurrentAtlas!;
        _all = new Label[atlas.FeatureDataCount];
        for (var i = 0; i < _all.Length; i++)
            _all[i] = new(atlas.GetFeatureDataByIndex(i));

        // The largest first: they are wanted first, and whatever follows a name that is too small is too.
        Array.Sort(_all, static (a, b) => b.Feature.DrawSize.CompareTo(a.Feature.DrawSize));
        _labels = new JoinedLabels(Font.Material.Texture(_textureId)!, FontSize);
        MeshRenderer!.Mesh = _labels.Mesh;
        MeshRenderer.Material!.Set(_textureId, _labels.Letters);

        // On a flattened globe they are as flat.
        if (baseBody.MainSurfaceNames is [var ground, ..] && baseBody.GetSurface(ground) is { } its)
            SceneObject.LocalScale = its.SceneObject.LocalScale;
    }

    public override void Show()
    {
        if (SceneObject.Active && !_showAlpha.Processing)
        {
            OnShowDone();
            return;
        }
        SceneObject.Active = true;
        Fade(1, OnShowDone);
    }

    public override void Hide()
    {
        if (!SceneObject.Active && !_showAlpha.Processing)
            OnHideDone();
        else
            Fade(0, OnHideDone);
    }

    public override void UpdateTransformation()
    {
        if (!SceneObject.ActiveInHierarchy || _labels == null || MeshRenderer?.Material is not { } material)
            return;
        var scale = Viewer.PixelSize(SolarObject, TimeData.Jd) / (2 * Math.Max(SkyScreen.Width, SkyScreen.Height));
        material.Set(_scaleId, scale);
        material.Set(_alphaId, _alpha);
        material.Set(_colorId, VisualState.GetColorByKey?.Invoke(ColorTag, null) ?? new Color(1, 1, 1));
        var isChanged = _shouldUpdateUV || Math.Abs((scale / _joinedScale) - 1) > RejoinedAt;
        if (_shouldUpdateUV)
            UpdateUVS();
        if (Choose(scale) || isChanged)
            Join(scale);
    }

    /// <summary>The glyphs have moved in their picture.</summary>
    public void MarkUVForRebuild() => _shouldUpdateUV = true;

    protected override void OnEnable()
    {
        Font.AtlasChanged += MarkUVForRebuild;
        _shouldUpdateUV = true;
    }

    protected override void OnDisable() => Font.AtlasChanged -= MarkUVForRebuild;

    // The body itself asks for the rest.
    protected override void OnUpdate()
    {
        if (_showAlpha.Processing)
            _alpha = _showAlpha.Update(Clock.Delta);
    }

    protected override void OnDestroy()
    {
        _labels?.Dispose();
        foreach (var label in _all)
            label.Mesh?.Dispose();
    }

    private void Fade(float to, Action done)
    {
        _showAlpha.OnFinish = new(done);
        _showAlpha.StartAnimation(to, _alpha, Curve.NonLinear, AnimationTime);
    }

    private void UpdateUVS()
    {
        _shouldUpdateUV = false;
        foreach (var label in _all)
            if (label.Mesh is { } mesh)
                POIMeshBuilder.UpdateTextMeshUV(mesh, label.Feature.Name, Font, FontSize);
    }

    /// <returns>Whether others are in view than before.</returns>
    private bool Choose(float scale)
    {
        var jd = TimeData.Jd;
        var place = SceneObject.LocalToWorld;
        var (center, camera) = (SceneObject.Position, Viewer.AstroToScene(Viewer.Position, jd, true, false));
        var (view, toBody) = (Viewer.AstroToScene(Viewer.Forward, jd, true, true), (center - camera).Unit());

        // From the middle of the window to its corner.
        var (wide, high) = ((float)SkyScreen.Width, (float)SkyScreen.Height);
        var corner = (float)Viewer.UniversalTan * MathF.Sqrt((wide * wide) + (high * high)) / Math.Max(wide, high);
        var radius = place.Direction(Vector3.UnitX).Length();
        var (left, isChanged) = (NewInFrame, false);
        var end = 0;
        for (var i = 0; i < _all.Length && (i < _end || scale * _all[i].Feature.DrawSize >= SmallestSize); i++)
        {
            var label = _all[i];
            ref readonly var feature = ref label.Feature;
            var (isShown, isInView) =
                (scale * feature.DrawSize >= SmallestSize && !(feature.Kind == 0 && feature.Name.StartsWith(NoFeature, StringComparison.Ordinal)), false);
            if (isShown)
            {
                var at = place.Point(feature.Loc);
                var (ray, away) = (at - camera, Vector3.Dot((at - center).Unit(), toBody));
                isShown = IsSeen(scale, feature.DrawSize, Vector3.Dot(ray.Unit(), view), away);
                isInView = isShown && away < feature.DrawSize / 2 && IsInView(ray, view, corner, feature.DrawSize / 2 * radius);
            }
            if (isInView && label.Mesh == null)
            {
                isInView = left-- > 0;
                if (isInView)
                    label.Mesh = POIMeshBuilder_Sky.MakeMesh(feature, Font, FontSize);
            }
            if (isShown)
                end = i + 1;
            isChanged |= isInView != label.IsInView;
            (label.IsShown, label.IsInView) = (isShown, isInView);
        }
        _end = end;
        return isChanged;
    }

    /// <param name="ray">From the camera to the middle of a name.</param>
    /// <param name="view">Where the camera looks.</param>
    /// <param name="corner">Tangent of the angle between the view and a corner of the window.</param>
    /// <param name="reach">Of the name to all sides.</param>
    private static bool IsInView(Vector3 ray, Vector3 view, float corner, float reach)
    {
        var ahead = Vector3.Dot(ray, view);
        return (ray - (ahead * view)).Length() <= (Math.Max(ahead, 0) * corner) + reach;
    }

    private void Join(float scale)
    {
        _joinedScale = scale;
        _joined.Clear();
        foreach (var label in _all)
            if (label.IsInView)
                _joined.Add(label.Mesh!);
        _labels!.Join(_joined, scale * Math.Max(SkyScreen.Width, SkyScreen.Height));
    }

    /// <remarks>A class, because the platform's code for lists of these is compiled beforehand: names come without a halt.</remarks>
    private sealed class Label(FeatureData feature)
    {
        public readonly FeatureData Feature = feature;
        public Mesh? Mesh;
        public bool IsShown, IsInView;
    }
}
