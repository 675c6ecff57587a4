/*
 * Shows the figure of one constellation as a mesh that is loaded when wanted and released when it
 * has faded. Create must come first, since it supplies the constellation and the viewer that the
 * other methods read. After that UpdateParameters moves the fade, works out the brightness and
 * asks UpdateImageVisibility to load or drop the mesh. A loaded mesh arrives in Take, which stores
 * it through ImageLodMesh, the property that owns it and disposes of the one before.
 */
namespace Ostrel.Sky;

/// <summary>A figure that is a mesh; those of this program are pictures, which <see cref="NxProConstellationSceneObject"/> draws.</summary>
public class ConstellationSceneObject : SkySceneObject
{
    /// <summary>
    /// The smallest step of a fade, in spite of its name: a Clock.Delta of 0.016 still counts as
    /// 0.05.
    /// </summary>
    private const float SlowestFrame = 0.05f;
    private static readonly PropertyId _colorId = "_Color";

    private Constellation _constellation = null!;
    private ITimeData? _timeData;
    private IViewer? _viewer;
    private LodResource<Mesh>? _imageLodMesh;
    /// <summary>
    /// Set when a load brings no mesh. It is not reset, so this figure doesn't ask again in every
    /// frame.
    /// </summary>
    private bool _imageLodError;
    private bool _isImageWanted;
    private float _alpha;

    /// <summary>Holds the mesh; set by the template.</summary>
    public MeshRenderer? Image { get; set; }
    public bool ImageLodLoading { get; private set; }
    public IInfoState? InfoState { get; private set; }
    public override SkyObject SkyObject => _constellation;
    public bool IsLodLoaded => ImageLodMesh != null;

    /// <summary>This figure is its holder, and gives it back.</summary>
    public virtual LodResource<Mesh>? ImageLodMesh
    {
        get => _imageLodMesh;
        set
        {
            // Without this, setting the same mesh again would dispose of the one still in use.
            if (_imageLodMesh == value)
                return;
            _imageLodMesh?.Dispose();
            (_imageLodMesh, ImageLodLoading) = (value, false);
            if (Image == null)
                return;
            Image.Mesh = value?.Asset;
            // A new mesh starts wholly transparent, until UpdateParameters gives it a colour.
            Image.Material?.Set(_colorId, default(Color));
            ActivateImage(value != null);
        }
    }

    public virtual void Create(Constellation constellation, ITimeData? timeData, IViewer viewer, IInfoState? infoState)
    {
        (_constellation, _timeData, _viewer, InfoState) = (constellation, timeData, viewer, infoState);
        SceneObject.Name = constellation.Name ?? "";
        Follow();
    }

    public virtual void UpdateParameters(bool targetVisible, Color imageColor)
    {
        // The fade waits at 0 for the mesh; otherwise it would run while there is nothing to see,
        // and the figure would appear all at once.
        if (targetVisible && !IsLodLoaded)
            _alpha = 0;
        else
            MathEx.GoTo(ref _alpha, targetVisible ? 1 : 0, Math.Max(Clock.Delta, SlowestFrame));

        var fade = InfoState?.Fade ?? 1;
        var light = _constellation.ScaleBrightness(_viewer!.UniversalFieldOfView);
        // As the info's Fade falls, its own constellation goes towards full light and the others
        // go dark quickly. With a light of 0.8 and a Fade of 0.5, the first gets 0.4 + 0.5 = 0.9
        // and the others 0.8 * 0.0625 = 0.05.
        light = fade < 1 && InfoState!.SkyObject == _constellation ? (light * fade) + 1 - fade : light * fade * fade * fade * fade;
        _constellation.Brightness = light * _alpha;
        // A figure no longer wanted keeps its mesh until its brightness is 0, so that it can fade
        // out.
        UpdateImageVisibility(_constellation.Brightness > 0 || targetVisible);
        if (Image is { SceneObject.Active: true })
            Image.Material?.Set(_colorId, imageColor with { A = imageColor.A * _constellation.Brightness });
    }

    /// <summary>Shows a mesh that somebody else has loaded.</summary>
    public void SetLodMesh(LodResource<Mesh>? lodMesh, float newAlpha) => (ImageLodMesh, _alpha) = (lodMesh, newAlpha);
    public void UpdateBrightness(float value) => _alpha = _constellation.Brightness = value;

    public void ActivateImage(bool value)
    {
        if (Image != null)
            Image.SceneObject.Active = value;
    }

    protected virtual void UpdateImageVisibility(bool value)
    {
        if (_constellation.IsQuintara)
            return;
        _isImageWanted = value;
        if (!value)
            ImageLodMesh = null;
        else if (!IsLodLoaded && !ImageLodLoading && !_imageLodError)
        {
            // Set before the call, because Take clears it and may run before the call is over.
            ImageLodLoading = true;
            LodResourceLoader.MainLoader.EnqueueLoadMeshAsync("Constellations/" + _constellation.Model, null, Take, ResourceSourceType.EngineResource)
                .TakeIfCompleted(Take);
        }
    }

    protected override void OnUpdate() => Follow();
    protected override void OnDestroy() => ImageLodMesh = null;

    protected override void OnDisable()
    {
        _alpha = 0;
        // The constellation is null until Create has run, and the object may be disabled before
        // that.
        if (_constellation != null)
            _constellation.Brightness = 0;
    }

    private void Follow()
    {
        if (_viewer != null && Image != null)
            FigurePlace.Set(SceneObject, Image.SceneObject, _constellation, _viewer, _timeData?.Jd ?? 0);
    }

    /// <summary>What comes too late is handed back.</summary>
    private void Take(LodResource<Mesh>? mesh)
    {
        ImageLodLoading = false;
        if (mesh == null)
            _imageLodError = true;
        else if (this.IsAlive() && _isImageWanted)
            ImageLodMesh = mesh;
        else
            mesh.Dispose();
    }
}
