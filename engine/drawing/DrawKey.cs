namespace Ostrel;

/// <summary>Order of drawing: queue, then far before near, then tree order. Inside a depth group, which counts as one, the same again.</summary>
internal readonly record struct DrawKey(int Queue, float Nearness, int Tree, int InnerQueue, float InnerNearness, int InnerTree, int Item)
    : IComparable<DrawKey>
{
    public int CompareTo(DrawKey other)
    {
        if (Queue != other.Queue)
            return Queue < other.Queue ? -1 : 1;
        if (Nearness != other.Nearness)
            return Nearness < other.Nearness ? -1 : 1;
        if (Tree != other.Tree)
            return Tree < other.Tree ? -1 : 1;
        if (InnerQueue != other.InnerQueue)
            return InnerQueue < other.InnerQueue ? -1 : 1;
        if (InnerNearness != other.InnerNearness)
            return InnerNearness < other.InnerNearness ? -1 : 1;
        return InnerTree != other.InnerTree ? InnerTree.CompareTo(other.InnerTree) : Item.CompareTo(other.Item);
    }
}
