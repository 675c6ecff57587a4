using System.Text;

namespace Ostrel;

/// <summary>Vertices and the arcs between them, such as the stars and lines of a figure. Whoever uses it fills and reads both lists.</summary>
public sealed class Graph<T>(List<T> vertices, List<(T, T)> arcs)
    where T : IComparable<T>
{
    public readonly List<T> Vertices = vertices;
    public readonly List<(T, T)> Arcs = arcs;

    /// <summary>Empty, with room for n vertices.</summary>
    public Graph(int n)
        : this(new List<T>(n), [])
    {
    }

    public Graph(List<T> vertices)
        : this(vertices, [])
    {
    }

    /// <summary>The vertices are the ends of the arcs, in the order in which they are met.</summary>
    public Graph(List<(T, T)> arcs)
        : this([], arcs)
    {
        foreach (var (first, second) in arcs)
        {
            foreach (var end in new[] { first, second })
            {
                if (!Vertices.Contains(end))
                {
                    Vertices.Add(end);
                }
            }
        }
    }

    /// <summary>
    /// Where arcs lead from a vertex (positive direction), where those that end there come from (negative), or both (0). Double arcs count twice.
    /// </summary>
    public List<T> Neighbour(T vertex, int directionTo)
    {
        var neighbours = new List<T>();
        foreach (var (first, second) in Arcs)
        {
            if (directionTo >= 0 && first.CompareTo(vertex) == 0)
            {
                neighbours.Add(second);
            }

            if (directionTo <= 0 && second.CompareTo(vertex) == 0)
            {
                neighbours.Add(first);
            }
        }

        return neighbours;
    }

    public override string ToString()
    {
        var text = new StringBuilder("[Graph]\nvertices:\n");
        Vertices.ForEach(vertex => text.Append(vertex).Append('\n'));
        text.Append("arcs:\n");
        Arcs.ForEach(arc => text.Append(arc.Item1).Append(" <-> ").Append(arc.Item2).Append('\n'));
        return text.ToString();
    }
}
