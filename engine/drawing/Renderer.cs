using System.Numerics;

namespace Ostrel;

/// <summary>What a camera can draw.</summary>
public abstract class Renderer : Component
{
    private readonly List<Material?> _materials = [null];
    private readonly List<Material> _copies = [];
    private DepthGroup? _depthGroup;
    private int _treeVersion = -1;

    /// <summary>The material as given, for all who use it.</summary>
    public Material? SharedMaterial
    {
        get => _materials.Count > 0 ? _materials[0] ?? UsualMaterial : UsualMaterial;
        set
        {
            if (_materials.Count == 0)
                _materials.Add(value);
            else
                _materials[0] = value;

            // A copy of what was shown before has served.
            for (var i = _copies.Count - 1; i >= 0; i--)
            {
                if (_materials.Contains(_copies[i]))
                    continue;
                _copies[i].Dispose();
                _copies.RemoveAt(i);
            }
        }
    }

    /// <summary>This renderer's own copy, made at the first read and freed with it, or when another material takes its place.</summary>
    public Material? Material
    {
        get
        {
            var material = SharedMaterial;
            if (material == null || _copies.Contains(material))
                return material;
            material = new Material(material);
            _copies.Add(material);
            return SharedMaterial = material;
        }
        set => SharedMaterial = value;
    }

    /// <summary>Takes a material that was made for this renderer alone, and ends it as it would its own copy.</summary>
    public void Own(Material material)
    {
        _copies.Add(material);
        SharedMaterial = material;
    }

    /// <summary>One for each triangle group of a mesh.</summary>
    public IList<Material?> SharedMaterials => _materials;

    /// <summary>In the world.</summary>
    public virtual Bounds Bounds
    {
        get
        {
            var place = SceneObject.LocalToWorld;
            var center = place.Point(Vector3.Zero);
            if (Shape is not { VertexCount: > 0 } mesh)
                return new(center, center);
            var (low, high) = (mesh.Bounds.Min, mesh.Bounds.Max);
            var (min, max) = (new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));
            for (var corner = 0; corner < 8; corner++)
            {
                var p = place.Point(new((corner & 1) == 0 ? low.X : high.X, (corner & 2) == 0 ? low.Y : high.Y, (corner & 4) == 0 ? low.Z : high.Z));
                (min, max) = (Vector3.Min(min, p), Vector3.Max(max, p));
            }

            return new(min, max);
        }
    }

    /// <summary>
    /// What is drawn, brought up to date: every camera that shows the renderer's layer asks once.
    /// Its <see cref="Mesh.Bounds"/> decide whether it is in view.
    /// </summary>
    internal virtual Mesh? Shape => null;

    /// <summary>Where it stands for this viewer.</summary>
    internal virtual Matrix4 PlaceFor(Eye eye) => SceneObject.LocalToWorld;

    /// <summary>Takes the place of the material's own _MainTex.</summary>
    internal virtual Texture? MainTexture => null;

    /// <summary>How many quads of the mesh are drawn; all when negative.</summary>
    internal virtual int ShownQuads => -1;

    internal virtual bool IsShownAsPoints => false;

    /// <summary>Serves while nobody gave a material.</summary>
    internal virtual Material? UsualMaterial => null;

    /// <summary>Place in the list of its layer.</summary>
    internal int ListIndex { get; set; }

    /// <summary>The list on which it stands.</summary>
    internal Layer ListedLayer { get; set; }

    /// <summary>The nearest one above it, or on the same object.</summary>
    internal DepthGroup? DepthGroup
    {
        get
        {
            if (_treeVersion == TreeOrder.Version)
                return _depthGroup;
            _treeVersion = TreeOrder.Version;
            _depthGroup = null;
            for (var above = SceneObject; above != null && _depthGroup == null; above = above.Parent)
            {
                if (above.Get<DepthGroup>() is { IsRunning: true } found)
                    _depthGroup = found;
            }

            return _depthGroup;
        }
    }

    internal override void RunningChanged(bool isRunning)
    {
        if (isRunning)
            RendererLists.Add(this);
        else
            RendererLists.Remove(this);
    }

    internal override void LayerChanged()
    {
        if (!IsAwake)
            return;
        RendererLists.Remove(this);
        RendererLists.Add(this);
    }

    protected internal override void Ended()
    {
        foreach (var copy in _copies)
        {
            copy.Dispose();
        }

        _copies.Clear();
    }
}
