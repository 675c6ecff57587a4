/*
 * Keeps one list for each layer index and notes in each renderer where it stands, so that removal
 * needs no search. Renderers enter and leave as they start and stop running.
 */
namespace Ostrel;

/// <summary>The running renderers, by layer, in no order.</summary>
internal static class RendererLists
{
    private static readonly List<List<Renderer>> _byLayer = [];

    public static void Add(Renderer renderer)
    {
        var layer = renderer.SceneObject.Layer;
        while (_byLayer.Count <= layer.Index)
        {
            _byLayer.Add([]);
        }

        // Remove goes by this note, since the object's layer may have changed by then.
        renderer.ListedLayer = layer;
        renderer.ListIndex = _byLayer[layer.Index].Count;
        _byLayer[layer.Index].Add(renderer);
    }

    public static void Remove(Renderer renderer)
    {
        // The last one takes its place.
        var list = _byLayer[renderer.ListedLayer.Index];
        var last = list[^1];
        list[renderer.ListIndex] = last;
        last.ListIndex = renderer.ListIndex;
        list.RemoveAt(list.Count - 1);
    }

    public static List<Renderer>? Of(Layer layer) => layer.Index < _byLayer.Count ? _byLayer[layer.Index] : null;
}
