using System.Collections;

namespace Ostrel.Sky;

/// <summary>The picture of a constellation among its stars, loaded when it is first wanted.</summary>
public sealed class NxProConstellationSceneObject : SkySceneObject
{
    private const float MuteCoefficient = 0.7f;
    private const float SlowestFrame = 0.025f;

    // Whoever waits for its picture is not to be taken for faded.
    private const float LoadingAlpha = 0.1f;

    // The share of it from which on nobody sees more of a figure than its lines.
    private const float Daylight = 0.995f;

    // Degrees across the longer side.
    private const float UsualField = 60;
    internal const string Sprites = "Constellations/Sprites";
    private const string Masks = "Constellations/Masks", AdditionalMasks = "Constellations/AdditionalMasks";

    private static readonly PropertyId _additionalModeId = "_AdditionalMode",
        _maskId = "_Mask", _mainTexId = "_MainTex", _colorId = "_Color",
        _brightnessMultiplierId = "_BrightnessMultiplier", _levelId = "_Level", _dayId = "_Day";

    private readonly List<Texture> _pictures = [];
    private Texture? _levels;
    private Constellation _constellation = null!;
    private ITimeData? _timeData;
    private IViewer? _viewer;
    private bool _loadingImages;
    private Routine? _load;
    private int _quadsWithLines;
    private float _alpha;
    private float _additionalMode;
    private float _muteAlpha = 1;

    /// <summary>Draws the figure; set by the template.</summary>
    public MeshRenderer? Image { get; set; }
    public bool TargetVisibility { get; set; }
    public float Alpha => _alpha;

    /// <summary>There is no such picture.</summary>
    public bool IsMissing => !_loadingImages && !HasSprite;
    public override SkyObject SkyObject => _constellation;
    private bool HasSprite => Image?.Mesh != null;

    public void Create(Constellation constellation, ITimeData? timeData, IViewer viewer, bool sync)
    {
        (_constellation, _timeData, _viewer) = (constellation, timeData, viewer);
        SceneObject.Name = constellation.Name ?? "";
        if (constellation.Model != null && !HasSprite && !_loadingImages)
        {
            _loadingImages = true;
            if (sync)
                LoadAtOnce();
            else
                _load = Run(Load());
        }
        UpdatePosition();
    }

    /// <param name="targetVisible">Whether it shall be seen.</param>
    /// <param name="allMode">Whether it is one of many.</param>
    /// <param name="imageColor">Of the style.</param>
    /// <param name="force">Without any fade.</param>
    /// <param name="imageBrightness">-1 to 1.</param>
    public void UpdateParameters(bool targetVisible, bool allMode, Color imageColor, bool force, float imageBrightness)
    {
        if (force && _loadingImages)
        {
            Stop(_load);
            LoadAtOnce();
        }
        var step = force ? 1 : Math.Max(Clock.Delta, SlowestFrame);
        if (HasSprite)
        {
            MathEx.GoTo(ref _alpha, targetVisible ? 1 : 0, step);
            MathEx.GoTo(ref _additionalMode, allMode ? 1 : 0, step);
        }
        else
            _alpha = _additionalMode = _loadingImages ? LoadingAlpha : 0;

        _constellation.Brightness = _constellation.ScaleBrightness(_viewer!.UniversalFieldOfView) * _alpha * _alpha;
        MathEx.GoTo(ref _muteAlpha, SkyCoreBase.SelectedObject is Constellation { IsAsterism: true } ? MuteCoefficient : 1, step);
        if (Image?.Material is not { } material)
            return;
        material.Set(_colorId, imageColor with { A = imageColor.A * _constellation.Brightness * _muteAlpha });
        material.Set(_additionalModeId, _additionalMode);
        material.Set(_brightnessMultiplierId, BrightnessMultiplier(imageBrightness));
        if (_levels != null)
            material.Set(_levelId, (float)Math.Max(Math.Log2(_levels.Width / FigurePlace.Width(_constellation, _viewer)), 0));
        var day = 1 - (SkyBehind.Atmosphere?.StarsLeft ?? 1);
        material.Set(_dayId, day);
        material.Keyword("DAY", day >= Daylight);
        Image.Quads = day >= Daylight ? _quadsWithLines : -1;
        Image.Enabled = _constellation.Brightness > 0;
    }

    /// <summary>The setting's -1, 0 and 1 are nothing, the picture as it is, and five times as bright.</summary>
    public static float BrightnessMultiplier(float setting) => setting <= 0 ? Math.Max(setting, -1) + 1 : 1 + (4 * Math.Min(setting, 1));

    protected override void OnUpdate() => UpdatePosition();

    protected override void OnDisable()
    {
        _alpha = 0;
        if (_constellation != null)
            _constellation.Brightness = 0;
    }

    // Each figure is the only one with its pictures.
    protected override void OnDestroy()
    {
        Image?.Mesh?.Dispose();
        _levels?.Dispose();
        foreach (var picture in _pictures)
            Resources.Release(picture);
    }

    private void UpdatePosition()
    {
        if (_viewer != null && Image != null)
            FigurePlace.Set(SceneObject, Image.SceneObject, _constellation, _viewer, _timeData?.Jd ?? 0);
    }

    private void LoadAtOnce()
    {
        if (Keep(Resources.Load<Texture>(PathOf(Sprites))) is { } sprite)
            Show(sprite, Keep(Resources.Load<Texture>(PathOf(Masks))));
        else
            TellMissing();
        _loadingImages = false;
    }

    private IEnumerator Load()
    {
        var sprite = Resources.LoadAsync<Texture>(PathOf(Sprites), urgent: true);
        yield return sprite;
        if (Keep(sprite.Result) is { } drawing)
        {
            var mask = Resources.LoadAsync<Texture>(PathOf(Masks), urgent: true);
            yield return mask;
            Show(drawing, Keep(mask.Result));
        }
        else
            TellMissing();
        _loadingImages = false;
    }

    private string PathOf(string folder) => $"{folder}/{_constellation.Model}";

    private void TellMissing() => Log.Warning($"{_constellation.Name} has no figure: there is no \"{PathOf(Sprites)}\"");

    private Texture? Keep(Texture? picture)
    {
        if (picture != null)
            _pictures.Add(picture);
        return picture;
    }

    private void Show(Texture drawing, Texture? mask)
    {
        if (Image?.Material is not { } material)
            return;
        Image.Mesh?.Dispose();
        var realm = Resources.Load<Texture>(PathOf(AdditionalMasks));
        (Image.Mesh, _quadsWithLines) = FigureMesh.Make(drawing, mask, realm);
        if (realm != null)
            Resources.Release(realm);

        // What is soft and usually smaller on the screen than it was painted needs no mixing of its pixels, which takes a software renderer long.
        var width = FigurePlace.Width(_constellation) * Math.Max(SkyScreen.Width, SkyScreen.Height) / UsualField;
        if (mask != null)
            mask.Filter = width < mask.Width ? Filter.Nearest : Filter.Linear;
        _levels?.Dispose();
        material.Set(_mainTexId, _levels = FigureLevels.Of(drawing));
        material.Set(_maskId, mask);
        material.Set(_additionalModeId, _additionalMode);

        // Its copy alone is drawn.
        _pictures.Remove(drawing);
        Resources.Release(drawing);
    }
}
