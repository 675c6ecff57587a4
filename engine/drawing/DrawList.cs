using System.Numerics;
using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>What one camera draws in one go: found, told, sorted, drawn. Cameras may be rendered inside hooks, so there can be several at a time.</summary>
internal sealed class DrawList
{
    public const int FirstQueueOutsideGroups = 2500;

    // Larger meshes are drawn from the driver's own copy; moving so many vertices would cost more than a draw call.
    private const int MaxBatchedVertices = 256;

    private const int QueueOfGroups = 2000;

    private static readonly Stack<DrawList> Free = [];

    private readonly List<Renderer> _shown = [];
    private readonly List<DrawKey> _keys = [];
    private readonly List<DrawItem> _items = [];
    private readonly Eye _eye = new();
    private readonly Eye _groupEye = new();
    private readonly Mesh _batch = Mesh.ForEngine("batch");
    private readonly Vector4[] _planes = new Vector4[6];

    public static DrawList Take() => Free.TryPop(out var list) ? list : new DrawList();

    public void Return()
    {
        _shown.Clear();
        _keys.Clear();
        _items.Clear();
        Free.Push(this);
    }

    /// <summary>Finds what the camera sees and tells those objects; they may still turn, or change material or queue.</summary>
    public void Collect(Camera camera, HashSet<Layer> layers)
    {
        _eye.Set(camera.Projection, camera.View, camera.WorldPosition, camera.PixelWidth, camera.PixelHeight);
        FindPlanes();
        foreach (var layer in layers)
        {
            if (RendererLists.Of(layer) is not { } renderers)
                continue;
            foreach (var renderer in renderers)
            {
                if (IsInView(renderer))
                    _shown.Add(renderer);
            }
        }

        var told = default(SceneObject);
        foreach (var renderer in _shown)
        {
            if (renderer.SceneObject != told)
                camera.Call(told = renderer.SceneObject, Hooks.BeforeDraw);
        }
    }

    /// <param name="replacement">Draws in place of the materials' own shaders, with the pass whose tag has the same value.</param>
    public void Draw(Shader? replacement, string tag)
    {
        // Hooks may have changed the tree.
        TreeOrder.Refresh();
        foreach (var renderer in _shown)
        {
            if (renderer.IsAwake && renderer.Shape is { } shape)
                Add(renderer, shape, replacement, tag);
        }

        Sort();
        GatherBatches();
        var eye = _eye;
        var group = default(DepthGroup);
        var isDepthSpoilt = false;
        for (var i = 0; i < _keys.Count; i++)
        {
            ref readonly var item = ref Item(i);
            if (item.Group != group)
            {
                group = item.Group;
                eye = group == null ? _eye : Enter(group);
            }

            // What a group left behind belongs to another range of depth.
            if (group == null && isDepthSpoilt && item.Look.File!.Head.Depth != DepthUse.None)
            {
                Gpu.Clear(null);
                isDepthSpoilt = false;
            }

            isDepthSpoilt |= group != null;
            if (item.BatchedIndices > 0)
                Painter.Draw(_batch, 0, item.Look with { FirstIndex = item.FirstIndex, IndexCount = item.BatchedIndices }, eye, Matrix4.Identity);
            else if (item.BatchedIndices == 0)
                Painter.Draw(item.Shape, item.Triangles, item.Look, eye, item.Renderer.PlaceFor(eye));
        }
    }

    private ref DrawItem Item(int place) => ref CollectionsMarshal.AsSpan(_items)[_keys[place].Item];

    private void Add(Renderer renderer, Mesh shape, Shader? replacement, string tag)
    {
        var at = renderer.SceneObject;
        var distance = Distance(at);
        var group = renderer.DepthGroup;
        var materials = renderer.SharedMaterials;
        for (var i = 0; i < Math.Max(1, materials.Count); i++)
        {
            var material = i == 0 ? renderer.SharedMaterial : materials[i];
            if (material?.Shader.File == null || !TryLook(material, replacement, tag, out var look))
                continue;
            if (renderer.IsShownAsPoints)
                look = look with { Keywords = look.Keywords | look.File!.Points };
            var queue = material.Queue;
            var key = new DrawKey(queue, -distance, at.TreeIndex, 0, 0, 0, _items.Count);
            var own = queue < FirstQueueOutsideGroups ? group : null;
            if (own != null)
                key = new DrawKey(QueueOfGroups, -Distance(own.SceneObject), own.SceneObject.TreeIndex, queue, -distance, at.TreeIndex, _items.Count);
            _keys.Add(key);
            _items.Add(new()
            {
                Renderer = renderer,
                Shape = shape,
                Triangles = i,
                Group = own,
                Look = look with
                {
                    MainTexture = renderer.MainTexture,
                    IsInDepthGroup = own != null,
                    AsPoints = renderer.IsShownAsPoints,
                    IndexCount = renderer.ShownQuads < 0 ? -1 : renderer.ShownQuads * 6,
                },
            });
        }
    }

    private static bool TryLook(Material material, Shader? replacement, string tag, out Look look)
    {
        look = new Look(material);
        if (replacement == null)
            return true;
        var own = material.Shader.File!.Head.TagValue(tag, 0);
        if (own == null || replacement.File is not { } file)
            return false;
        for (var pass = 0; pass < file.Head.Passes; pass++)
        {
            if (file.Head.TagValue(tag, pass) != own)
                continue;
            look = new Look(material.Values, file, replacement.Keywords | file.Head.Mask(material.Values.Keywords) | file.GlobalKeywords, pass);
            return true;
        }

        return false;
    }

    private void Sort()
    {
        // From frame to frame little moves: most lists come sorted, and looking costs less than sorting.
        var keys = CollectionsMarshal.AsSpan(_keys);
        for (var i = 1; i < keys.Length; i++)
        {
            if (keys[i].CompareTo(keys[i - 1]) >= 0)
                continue;
            keys.Sort();
            return;
        }
    }

    private void GatherBatches()
    {
        _batch.Clear();
        var open = -1;
        for (var i = 0; i < _keys.Count; i++)
        {
            ref var item = ref Item(i);
            if (!item.Look.File!.Head.Batches || item.Shape.VertexCount > MaxBatchedVertices || item.Look.AsPoints || item.Look.IndexCount >= 0)
            {
                open = -1;
                continue;
            }

            if (open < 0 || Item(open).Look != item.Look || Item(open).Group != item.Group)
            {
                open = i;
                item.FirstIndex = _batch.Triangles().Length;
            }

            // The first one draws for all that follow.
            item.BatchedIndices = -1;
            Item(open).BatchedIndices = Math.Max(0, Item(open).BatchedIndices) + _batch.Append(item.Shape, item.Triangles, item.Renderer.PlaceFor(_eye));
            if (Item(open).BatchedIndices == 0)
                Item(open).BatchedIndices = -1;
        }
    }

    private Eye Enter(DepthGroup group)
    {
        var at = group.SceneObject;
        var scale = Vector3.Abs(at.WorldScale);
        var radius = group.Radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z));
        var distance = Distance(at);
        var far = distance + radius;

        // From inside the group there is nothing behind the viewer to tell apart.
        var near = _eye.IsPerspective ? Math.Max(distance - radius, far * 1e-4f) : distance - radius;
        Gpu.Clear(null);
        _groupEye.Set(_eye, near, far);
        return _groupEye;
    }

    /// <summary>Along the view to the object's position.</summary>
    private float Distance(SceneObject at)
    {
        var p = at.Position;
        return -((_eye.View[2, 0] * p.X) + (_eye.View[2, 1] * p.Y) + (_eye.View[2, 2] * p.Z) + _eye.View[2, 3]);
    }

    /// <summary>The sides of what the camera sees, in the world and pointing inwards. Where near and far cut nothing, only what lies behind the viewer is outside.</summary>
    private void FindPlanes()
    {
        var m = _eye.Projection * _eye.View;
        var w = Row(m, 3);
        (_planes[0], _planes[1]) = (w + Row(m, 0), w - Row(m, 0));
        (_planes[2], _planes[3]) = (w + Row(m, 1), w - Row(m, 1));
        (_planes[4], _planes[5]) = _eye.IsPerspective ? (w, w) : (w + Row(m, 2), w - Row(m, 2));
        foreach (ref var plane in _planes.AsSpan())
        {
            plane /= new Vector3(plane.X, plane.Y, plane.Z).Length();
        }
    }

    private static Vector4 Row(in Matrix4 m, int row) => new(m[row, 0], m[row, 1], m[row, 2], m[row, 3]);

    private bool IsInView(Renderer renderer)
    {
        if (renderer.Shape is not { VertexCount: > 0 } shape)
            return false;
        if (shape.NeverCull)
            return true;
        var place = renderer.SceneObject.LocalToWorld;
        var bounds = shape.Bounds;
        var center = place.Point(bounds.Center);
        var half = bounds.Size / 2;

        // Longer than any corner can be away, whatever the object's turn and scale.
        var radius = (place.Direction(new(half.X, 0, 0)).Length() + place.Direction(new(0, half.Y, 0)).Length() + place.Direction(new(0, 0, half.Z)).Length())
            + (center.Length() * 1e-6f);
        foreach (var plane in _planes)
        {
            // Not-a-number counts as outside.
            if (!(Vector4.Dot(plane, new(center, 1)) >= -radius))
                return false;
        }

        return true;
    }
}
