namespace Ostrel.Sky.HiRes;

/// <summary>The surface of a body in tiles. In passes that are spread over many frames it finds which tiles the view needs, and gets or drops them.</summary>
public sealed class Obj6 : Component
{
    private const int Faces = 6;

    // A view that has moved by less of itself needs the same tiles.
    private const double Alike = 0.02;

    private readonly List<Obj6Layer> _layers = [];
    private readonly HashSet<SimpleTile> _drawTiles = [];
    private int _layer;
    private int _step;
    private bool _hasChanged;

    // Passes in a row that have left their layer as it was, and the tangent of half the field for the last one.
    private int _wholeLayers;
    private double _tan;
    private (int Camera, int Frame) _told = (-1, -1);

    /// <summary>The archive of the body.</summary>
    public string DirName { get; private set; } = "";
    public IViewer Viewer { get; private set; } = null!;

    /// <summary>Passes may run.</summary>
    public bool HasCamera { get; set; }

    /// <summary>The deepest level that is worth its pictures now.</summary>
    public int CommonDrawLevel { get; private set; }
    public Vector3D SolarObjectPosition { get; set; }

    /// <summary>The tiles that a face has found.</summary>
    public List<SimpleTile> VisibleTiles { get; } = [];
    public Vector3D CamPos { get; private set; }
    public Vector3D CamForward { get; private set; }
    public IReadOnlyList<Obj6Layer> Layers => _layers;

    /// <summary>The surface in whose place the tiles stand: they look as it would.</summary>
    public BaseLoadingSurface Owner { get; set; } = null!;
    public Material? Ordinary { get; private set; }

    /// <summary>The first level at which tiles are as fine as the map of the ordinary surface.</summary>
    public int Finest { get; set; }

    /// <summary>The archive's deepest level.</summary>
    public int MaxTexLevel { get; private set; }

    public bool ShouldRender
    {
        set
        {
            foreach (var layer in _layers)
                foreach (var face in layer.ObjArray)
                    face.RendererActive = value;
        }
    }

    public bool IsReady
    {
        get
        {
            foreach (var layer in _layers)
                if (!layer.IsLayerReady)
                    return false;
            return true;
        }
    }

    /// <summary>The last passes over all layers have asked for nothing new, and nothing is on its way.</summary>
    public bool IsWhole => _wholeLayers >= _layers.Count;

    /// <summary>The last pass had the view of now.</summary>
    public bool IsUpToDate => Math.Abs(Viewer.Tan - _tan) < Alike * _tan && (Viewer.Forward - CamForward).Length < Alike * _tan;

    public void Init(string archive, int maxTexLevel, IViewer viewer) =>
        (DirName, MaxTexLevel, Viewer) = (archive, Math.Min(maxTexLevel, Obj.MeshLevel - 1), viewer);

    /// <returns>The number of the layer.</returns>
    public int AddLayer(PropertyId[] types, string name)
    {
        var layer = new SceneObject(name, SceneObject).Add<Obj6Layer>();
        layer.Init(this, types);
        _layers.Add(layer);
        return _layers.Count - 1;
    }

    public void SetCommonDrawLayer(int targetLevel) => CommonDrawLevel = Math.Clamp(targetLevel, 0, MaxTexLevel);

    public void SetAngleRotForLayer(float angle, int layer)
    {
        if (layer >= 0 && layer < _layers.Count)
            _layers[layer].AngleRot = angle;
    }

    /// <summary>Gives all tiles back.</summary>
    public void CleanData()
    {
        (_layer, _step, _wholeLayers) = (0, 0, 0);
        foreach (var layer in _layers)
        {
            foreach (var face in layer.ObjArray)
                face.CleanData();
            layer.TileManager.Destroy();
        }
    }

    /// <summary>Lets the hidden surface prepare itself and its companions for a camera, as if it were drawn itself.</summary>
    /// <returns>Whether there is anything to look like.</returns>
    public bool WillRender(Camera camera)
    {
        if (_told != (camera.Id, Clock.Frame))
        {
            _told = (camera.Id, Clock.Frame);
            Owner.WillRender(camera);
            Ordinary = Owner.MeshRenderer?.SharedMaterial;
        }

        return Ordinary != null;
    }

    protected override void OnUpdate()
    {
        if (!HasCamera || _layers.Count == 0)
            return;
        UpdateObjects(_layers[_layer]);
        if (_step > 0)
            return;
        _layer = (_layer + 1) % _layers.Count;
    }

    protected override void OnDisable() => CleanData();

    /// <summary>One step of a pass over a layer.</summary>
    private void UpdateObjects(Obj6Layer layer)
    {
        var face = layer.ObjArray[_step % Faces];
        switch (_step / Faces)
        {
            case 0:
                if (_step == 0)
                {
                    (CamPos, CamForward, _tan) = (Viewer.Position, Viewer.Forward, Viewer.Tan);
                    VisibleTiles.Clear();
                }

                face.PrepareVertex();
                break;
            case 1:
                face.PrepareVisibilityLists();
                break;
            case 2:
                if (_step == 2 * Faces)
                    Apply(layer);
                face.FixUpdate();
                break;
        }

        _step = (_step + 1) % (3 * Faces);
        if (_step == 0)
            _wholeLayers = !_hasChanged && layer.TextureManager.IsIdle ? _wholeLayers + 1 : 0;
    }

    private void Apply(Obj6Layer layer)
    {
        for (var face = 0; face < Faces; face++)
            _drawTiles.Add(new SimpleTile(face, 0, 0, 0));
        foreach (var visible in VisibleTiles)
        {
            // The view may have moved away since.
            var tile = visible;
            while (tile.Level > CommonDrawLevel)
                tile = tile.LevelUp;
            _drawTiles.Add(tile);
        }

        foreach (var face in layer.ObjArray)
            face.Deactivate();
        foreach (var tile in _drawTiles)
            layer.ObjArray[tile.ObjIndex].GetTile(tile);
        _hasChanged = false;
        foreach (var face in layer.ObjArray)
        {
            face.RemoveInactive();
            _hasChanged |= face.ObjNeedsUpdate;
        }

        _drawTiles.Clear();
    }
}
