using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>What one camera draws in one go: found, told, sorted, drawn. Cameras may be rendered inside hooks, so there can be several at a time.</summary>
internal sealed partial class DrawList
{
    public const int FirstQueueOutsideGroups = 2500;

    private const int QueueOfGroups = 2000;

    // Each group gets a slice of the depth buffer in front of those before it: clearing it for each would cost a tenth of a millisecond.
    // So many slices leave 20 bits to each.
    private const int DepthSlices = 16;

    // Larger meshes are drawn from the driver's own copy; moving so many vertices would cost more than a draw call.
    private const int MaxBatchedVertices = 256;

    private const int IndicesInPiece = 6_000;

    private static readonly Stack<DrawList> _free = [];

    private readonly List<Renderer> _shown = [];
    private readonly List<DrawKey> _keys = [];
    private readonly List<DrawItem> _items = [];
    private readonly Eye _eye = new();
    private readonly Eye _groupEye = new();
    private readonly Frustum _frustum = new();
    private int _freeSlices;
    private readonly Mesh _batch = Mesh.ForEngine("batch");

    public static DrawList Take() => _free.TryPop(out var list) ? list : new DrawList();

    public void Return()
    {
        _shown.Clear();
        _keys.Clear();
        _items.Clear();
        _looks.Clear();
        _free.Push(this);
    }

    /// <summary>Finds what the camera sees and tells those objects; they may still turn, or change material or queue.</summary>
    public void Collect(Camera camera, HashSet<Layer> layers)
    {
        _eye.Set(camera.Projection, camera.View, camera.WorldPosition, camera.PixelWidth, camera.PixelHeight);
        _frustum.Set(_eye);
        foreach (var layer in layers)
        {
            if (RendererLists.Of(layer) is not { } renderers)
                continue;
            foreach (var renderer in renderers)
            {
                if (renderer.Shape is { VertexCount: > 0 } shape && _frustum.Shows(shape, renderer.SceneObject.LocalToWorld))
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
            if (renderer.IsAwake && renderer.ShownQuads != 0 && renderer.Shape is { } shape)
                Add(renderer, shape, replacement, tag);
        }

        Sort();
        if (!_eye.IsPerspective)
            BringTogether();
        GatherBatches();
        var eye = _eye;
        var group = default(DepthGroup);
        _freeSlices = 0;
        var isDepthSpoilt = false;
        for (var i = 0; i < _keys.Count; i++)
        {
            ref readonly var item = ref Item(i);
            if (item.BatchedIndices < 0)
                continue;
            if (item.Group != group)
            {
                group = item.Group;
                eye = group == null ? _eye : Enter(group);
                if (group == null)
                    Graphics.UseDepths(0, 1);
            }

            // What a group left behind belongs to another range of depth.
            var look = _looks[item.Look];
            if (group == null && isDepthSpoilt && look.File!.Head.Depth != DepthUse.None)
            {
                Gpu.Clear(null);
                _freeSlices = 0;
                isDepthSpoilt = false;
            }

            isDepthSpoilt |= group != null;
            if (item.BatchedIndices > 0)
                DrawBatch(item, look, eye);
            else
                Painter.Draw(item.Shape, item.Triangles, look, eye, item.Renderer.PlaceFor(eye));
        }

        Graphics.UseDepths(0, 1);
    }

    private ref DrawItem Item(int place) => ref CollectionsMarshal.AsSpan(_items)[_keys[place].Item];

    private void Add(Renderer renderer, Mesh shape, Shader? replacement, string tag)
    {
        var at = renderer.SceneObject;
        var distance = Distance(at);
        var materials = renderer.SharedMaterials;
        for (var i = 0; i < Math.Max(1, materials.Count); i++)
        {
            var material = i == 0 ? renderer.SharedMaterial : materials[i];
            if (material?.Shader.File == null)
                continue;
            var queue = material.Queue;
            var group = queue < FirstQueueOutsideGroups ? renderer.DepthGroup : null;
            var look = FindLook(renderer, material, group != null, replacement, tag);
            if (look < 0)
                continue;
            _keys.Add(group == null
                ? new(queue, -distance, at.TreeIndex, 0, 0, 0, _items.Count)
                : new(QueueOfGroups, -Distance(group.SceneObject), group.SceneObject.TreeIndex, queue, -distance, at.TreeIndex, _items.Count));
            _items.Add(new() { Renderer = renderer, Shape = shape, Triangles = i, Group = group, Look = look });
        }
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

    /// <summary>Moves neighbours that look alike into one mesh; the first of them will draw for all.</summary>
    private void GatherBatches()
    {
        _batch.Clear();
        ref var first = ref Unsafe.NullRef<DrawItem>();
        var isOpen = false;
        for (var i = 0; i < _keys.Count; i++)
        {
            ref var item = ref Item(i);
            if (item.Shape.VertexCount > MaxBatchedVertices || !_looks[item.Look].CanBeBatched)
            {
                isOpen = false;
                continue;
            }

            if (!isOpen || item.Group != first.Group || !AreAlike(item.Look, first.Look))
            {
                first = ref item;
                item.FirstIndex = _batch.Triangles().Length;
                isOpen = true;
            }

            item.BatchedIndices = -1;
            var indices = _batch.Append(item.Shape, item.Triangles, item.Renderer.PlaceFor(_eye));
            if (indices > 0)
                first.BatchedIndices = Math.Max(0, first.BatchedIndices) + indices;
        }
    }

    /// <summary>Thousands of pictures go in pieces: the first are painted while the next are told.</summary>
    private void DrawBatch(in DrawItem item, in Look look, Eye eye)
    {
        for (var done = 0; done < item.BatchedIndices; done += IndicesInPiece)
        {
            if (done > 0)
                Graphics.Begin();
            var count = Math.Min(IndicesInPiece, item.BatchedIndices - done);
            Painter.Draw(_batch, 0, look with { FirstIndex = item.FirstIndex + done, IndexCount = count }, eye, Matrix4.Identity);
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
        if (_freeSlices == 0)
        {
            Gpu.Clear(null);
            _freeSlices = DepthSlices;
        }

        _freeSlices--;
        Graphics.UseDepths((float)_freeSlices / DepthSlices, (_freeSlices + 1f) / DepthSlices);
        _groupEye.Set(_eye, near, far);
        return _groupEye;
    }

    /// <summary>Along the view to the object's position.</summary>
    private float Distance(SceneObject at)
    {
        var p = at.Position;
        return -((_eye.View[2, 0] * p.X) + (_eye.View[2, 1] * p.Y) + (_eye.View[2, 2] * p.Z) + _eye.View[2, 3]);
    }
}
