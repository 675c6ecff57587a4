using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.Sky.HiRes;

/// <summary>Shows a body that is large on the screen in tiles, in place of its ordinary surface.</summary>
/// <remarks>Only in the sky's own view, and only for a body with an archive.</remarks>
public sealed class HDSurface : BaseSurface
{
    private const string Clouds = "_CloudsTex";

    // Pixels of the body for each level.
    private const float PixelsPerLevel = 512;

    // Of the shorter side of the screen.
    private const float LoadFrom = 0.25f, ReleaseBelow = 0.2f, ShowFrom = 0.5f;

    private static readonly PropertyId _mainTexId = "_MainTex";

    private Obj6? _hdSurfaceImpl;
    private BaseLoadingSurface? _owner;
    private CloudsSurface? _ownerCloudsSurface;
    private int _cloudsLayer;
    private string? _archive;
    private int _deepest;
    private bool _isWanted;

    public override bool IsReady => true;

    /// <summary>The tiles stand in place of the ordinary surface.</summary>
    public bool IsShown { get; private set; }

    /// <summary>All that the view needs is there.</summary>
    public bool IsWhole => _hdSurfaceImpl is { IsWhole: true };

    public override bool IsFine => !_isWanted || _hdSurfaceImpl is { IsWhole: true, IsUpToDate: true };

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _owner = baseBody.GetSurface(baseBody.MainSurfaceNames[0]) as BaseLoadingSurface;
        _ownerCloudsSurface = _owner as CloudsSurface;
    }

    protected override void OnStart()
    {
        // The copies of a curve are many and small.
        if (_owner == null || Viewer != SkyCoreBase.Viewer || TimeData is CurveTimeData || HDImageLoaderImpl.Find(MainTag) is not { } archive)
            return;
        (_archive, _deepest) = (archive, HDImageLoaderImpl.DeepestLevel(MainTag));
    }

    protected override void OnUpdate()
    {
        if (_archive == null || _deepest < 0 || SkyCoreBase.Navigator is not { } navigator)
            return;
        var pixels = Viewer.PixelSize(SolarObject, TimeData.Jd);
        var side = Math.Min(SkyScreen.Width, SkyScreen.Height);
        if (!(pixels > side * (_hdSurfaceImpl is { HasCamera: true } ? ReleaseBelow : LoadFrom)))
        {
            Release();
            return;
        }

        var tiles = _hdSurfaceImpl ??= Make();
        tiles.HasCamera = true;
        tiles.SolarObjectPosition = SolarObject.GetPosition(TimeData.Jd, navigator);
        tiles.SetCommonDrawLayer((int)(pixels / PixelsPerLevel));
        tiles.Finest = LevelAsFineAs(_owner!.MeshRenderer?.SharedMaterial?.Texture(_mainTexId)?.Width ?? 0);
        if (_ownerCloudsSurface != null)
            tiles.SetAngleRotForLayer(_ownerCloudsSurface.CloudsOffset.X * 360, _cloudsLayer);
        _isWanted = pixels > side * ShowFrom && tiles.CommonDrawLevel >= tiles.Finest;
        Show(_isWanted && tiles.IsReady && _owner.IsReady);
    }

    protected override void OnDisable() => Release();

    /// <summary>The first level whose tiles show as much as an ordinary map of this width.</summary>
    public static int LevelAsFineAs(int mapWidth)
    {
        var level = 0;
        while (PixelsPerLevel * (1 << level) < mapWidth)
            level++;
        return level;
    }

    private Obj6 Make()
    {
        var tiles = new SceneObject("HiSurface", SceneObject).Add<Obj6>();
        tiles.Owner = _owner!;
        tiles.Init(_archive!, _deepest, Viewer);
        tiles.AddLayer(["_MainTex", "_BumpTex"], "MainSurface");
        if (_ownerCloudsSurface != null)
            _cloudsLayer = tiles.AddLayer([Clouds], "CloudsSurface");
        return tiles;
    }

    private void Release()
    {
        _isWanted = false;
        Show(false);
        if (_hdSurfaceImpl is not { HasCamera: true } tiles)
            return;
        tiles.HasCamera = false;
        tiles.CleanData();
    }

    private void Show(bool isShown)
    {
        if (IsShown == isShown)
            return;
        IsShown = isShown;
        _hdSurfaceImpl!.ShouldRender = isShown;
        if (_owner!.MeshRenderer is { } renderer && renderer.IsAlive())
            renderer.Enabled = !isShown;
    }
}
