using System.Numerics;

namespace Ostrel.Sky.HiRes;

/// <summary>A whole sphere of six faces with tiles and pictures of its own: the ground, or the clouds over it.</summary>
public sealed class Obj6Layer : Component
{
    private const float CloudsRadius = 1.005f;

    private static readonly (string Name, Vector3 Axis, float Degrees)[] Faces =
    [
        ("zm", Vector3.UnitY, 0), ("xp", Vector3.UnitY, -90), ("zp", Vector3.UnitY, 180),
        ("xm", Vector3.UnitY, 90), ("yp", Vector3.UnitX, 90), ("ym", Vector3.UnitX, -90),
    ];

    private float angleRot;
    private Shader? _ordinary;
    private Shader? _shader;

    public Obj[] objArray { get; } = new Obj[Faces.Length];

    /// <summary>The pictures of each tile, by the property that shows them.</summary>
    public PropertyId[] texType { get; private set; } = [];
    public ObjTileManager tileManager { get; } = new();
    public ObjTextureManager textureManager { get; private set; } = null!;

    /// <summary>Degrees about the axis of the body.</summary>
    public float AngleRot
    {
        get => angleRot;
        set
        {
            if (angleRot == value)
                return;
            angleRot = value;
            SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(value));
        }
    }

    /// <summary>Each face has the pictures of its coarsest tile.</summary>
    public bool IsLayerReady
    {
        get
        {
            foreach (var face in objArray)
                if (!face.ObjReady)
                    return false;
            return true;
        }
    }

    public void Init(Obj6 owner, PropertyId[] types)
    {
        (texType, textureManager) = (types, new ObjTextureManager(owner.dirName));
        var r = IsClouds ? CloudsRadius : 1;
        for (var i = 0; i < Faces.Length; i++)
        {
            var (name, axis, degrees) = Faces[i];
            objArray[i] = new SceneObject(name, SceneObject).Add<Obj>();
            objArray[i].Init(owner, this, i, r, Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees)));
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

    protected override void OnDestroy() => textureManager.Destroy();
}
