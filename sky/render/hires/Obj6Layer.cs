using System.Numerics;

namespace Ostrel.Sky.HiRes;

/// <summary>A whole sphere of six faces with tiles and pictures of its own: the ground, or the clouds over it.</summary>
public sealed class Obj6Layer : Component
{
    private const float CloudsRadius = 1.005f;

    private static readonly (string Name, Vector3 Axis, float Degrees)[] _faces =
    [
        ("zm", Vector3.UnitY, 0), ("xp", Vector3.UnitY, -90), ("zp", Vector3.UnitY, 180),
        ("xm", Vector3.UnitY, 90), ("yp", Vector3.UnitX, 90), ("ym", Vector3.UnitX, -90),
    ];

    private float _angleRot;
    private Shader? _ordinary;
    private Shader? _shader;

    public Obj[] ObjArray { get; } = new Obj[_faces.Length];

    /// <summary>The pictures of each tile, by the property that shows them.</summary>
    public PropertyId[] TexType { get; private set; } = [];
    public ObjTileManager TileManager { get; } = new();
    public ObjTextureManager TextureManager { get; private set; } = null!;

    /// <summary>Degrees about the axis of the body.</summary>
    public float AngleRot
    {
        get => _angleRot;
        set
        {
            if (_angleRot == value)
                return;
            _angleRot = value;
            SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(value));
        }
    }

    /// <summary>Each face has the pictures of its coarsest tile.</summary>
    public bool IsLayerReady
    {
        get
        {
            foreach (var face in ObjArray)
                if (!face.ObjReady)
                    return false;
            return true;
        }
    }

    public void Init(Obj6 owner, PropertyId[] types)
    {
        (TexType, TextureManager) = (types, new ObjTextureManager(owner.DirName));
        var r = IsClouds ? CloudsRadius : 1;
        for (var i = 0; i < _faces.Length; i++)
        {
            var (name, axis, degrees) = _faces[i];
            ObjArray[i] = new SceneObject(name, SceneObject).Add<Obj>();
            ObjArray[i].Init(owner, this, i, r, Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees)));
        }
    }

    /// <summary>Lights tiles with the code that lights the ordinary surface.</summary>
    public Shader? ShaderLike(Shader ordinary)
    {
        if (_ordinary != ordinary)
            (_ordinary, _shader) = (ordinary,
                Shader.Find((IsClouds ? ordinary.Name : ordinary.Name.Replace("+CLOUDS", "", StringComparison.Ordinal)) + "+TILE"));
        return _shader;
    }

    private bool IsClouds => SceneObject.Name.Contains("Clouds", StringComparison.Ordinal);

    protected override void OnDestroy() => TextureManager.Destroy();
}
