namespace Ostrel;

/// <summary>The running renderers, by layer, in no order.</summary>
internal static class RendererLists
{
    private static readonly List<List<Renderer>> ByLayer = [];

    public static void Add(Renderer renderer)
    {
        var layer = renderer.SceneObject.Layer;
        while (ByLayer.Count <= layer.Index)
        {
            ByLayer.Add([]);
        }

        renderer.ListedLayer = layer;
        renderer.ListIndex = ByLayer[layer.Index].Count;
        ByLayer[layer.Index].Add(renderer);
    }

    public static void Remove(Renderer renderer)
    {
        // The last one takes its place.
        var list = ByLayer[renderer.ListedLayer.Index];
        var last = list[^1];
        list[renderer.ListIndex] = last;
        last.ListIndex = renderer.ListIndex;
        list.RemoveAt(list.Count - 1);
    }

    public static List<Renderer>? Of(Layer layer) => layer.Index < ByLayer.Count ? ByLayer[layer.Index] : null;
}
