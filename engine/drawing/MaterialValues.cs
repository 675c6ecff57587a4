/*
 * Keeps a material's properties in two parallel arrays, ids and values, of which the first Count
 * slots are in use. Readers search them through Find and get null, or the unmoved place, for what
 * isn't there. Writers go through At, which adds a missing property, and take a new stamp from a
 * counter that all instances share. Shader, Queue and Keywords are plain properties: after setting
 * one from outside, call Touch, or Stamp and KeywordMask stay as they were.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>What a material says. Copies share it until one of them is written, so that they can be drawn together.</summary>
internal sealed class MaterialValues
{
    private static long _stamps;

    private int[] _ids = new int[4];
    private Value[] _values = new Value[4];

    public MaterialValues(Shader shader)
    {
        Shader = shader;
        Touch();
    }

    public MaterialValues(MaterialValues copy)
    {
        (Shader, Queue, Keywords, Count) = (copy.Shader, copy.Queue, copy.Keywords, copy.Count);
        (_ids, _values) = ([.. copy._ids], [.. copy._values]);
        // By reference, so that the new holder lands in the array. Without it both materials would
        // point to one holder, and a matrix written in place would change both.
        foreach (ref var value in _values.AsSpan())
        {
            if (value.Thing is MatrixValue matrix)
                value.Thing = new MatrixValue { Matrix = matrix.Matrix };
        }

        Touch();
    }

    /// <summary>Different after every change, and different from that of all others.</summary>
    public long Stamp { get; private set; }

    public int Count { get; private set; }

    public bool IsShared { get; set; }

    public Shader Shader { get; set; }

    public int? Queue { get; set; }

    public string[] Keywords { get; set; } = [];

    /// <summary>The keywords that the shader knows: its own fixed ones and those of the material.</summary>
    public ulong KeywordMask { get; private set; }

    public void Touch()
    {
        Stamp = ++_stamps;
        KeywordMask = Shader.Keywords | (Shader.File?.Head.Mask(Keywords) ?? 0);
    }

    public Vector4? Numbers(PropertyId id) => Find(id) is var i and >= 0 && _values[i].Thing == null ? _values[i].Numbers : null;

    public Matrix4? Matrix(PropertyId id) => Find(id) is var i and >= 0 && _values[i].Thing is MatrixValue m ? m.Matrix : null;

    public Texture? Texture(PropertyId id) => Find(id) is var i and >= 0 ? _values[i].Thing as Texture : null;

    /// <summary>Scale, then offset.</summary>
    public Vector4 TexturePlace(PropertyId id) => Find(id) is var i and >= 0 ? _values[i].Place ?? _unmoved : _unmoved;

    public void Set(PropertyId id, Vector4 numbers)
    {
        // Thing must go, because Numbers gives null while there is one. Place stays.
        ref var value = ref At(id);
        (value.Numbers, value.Thing) = (numbers, null);
        Stamp = ++_stamps;
    }

    public void Set(PropertyId id, in Matrix4 matrix)
    {
        ref var value = ref At(id);
        if (value.Thing is not MatrixValue holder)
            value.Thing = holder = new MatrixValue();
        holder.Matrix = matrix;
        Stamp = ++_stamps;
    }

    public void Set(PropertyId id, Texture? texture)
    {
        At(id).Thing = texture;
        Stamp = ++_stamps;
    }

    public void SetPlace(PropertyId id, Vector4 place)
    {
        At(id).Place = place;
        Stamp = ++_stamps;
    }

    /// <summary>Writes only what differs.</summary>
    public void Follow(MaterialValues other, ReadOnlySpan<PropertyId> but)
    {
        // Arrays are compared by reference: once taken over, both hold the same one and the next
        // call skips this. Shader isn't taken over.
        if (Keywords != other.Keywords || Queue != other.Queue)
        {
            (Keywords, Queue) = (other.Keywords, other.Queue);
            Touch();
        }

        // Properties that only this material has stay as they are.
        for (var i = 0; i < other.Count; i++)
        {
            var id = other._ids[i];
            if (Holds(but, id))
                continue;
            ref readonly var wanted = ref other._values[i];
            ref var value = ref At(id);
            if (wanted.Thing is MatrixValue matrix)
            {
                // Compared by value, since each material has its own holder. A new holder is
                // filled without comparing.
                if (value.Thing is not MatrixValue holder)
                    value.Thing = holder = new MatrixValue();
                else if (holder.Matrix == matrix.Matrix)
                    continue;
                holder.Matrix = matrix.Matrix;
            }
            else if (value.Thing == wanted.Thing && value.Numbers == wanted.Numbers && value.Place == wanted.Place)
                continue;
            else
                (value.Thing, value.Numbers, value.Place) = (wanted.Thing, wanted.Numbers, wanted.Place);
            Stamp = ++_stamps;
        }
    }

    private static bool Holds(ReadOnlySpan<PropertyId> ids, int index)
    {
        foreach (var id in ids)
            if (id.Index == index)
                return true;
        return false;
    }

    private static readonly Vector4 _unmoved = new(1, 1, 0, 0);

    /// <summary>
    /// Spare slots hold id 0 and would match an Index of 0, so the search ends at Count.
    /// </summary>
    private int Find(PropertyId id) => _ids.AsSpan(0, Count).IndexOf(id.Index);

    private ref Value At(PropertyId id) => ref At(id.Index);

    /// <summary>
    /// Use the reference before the next property is added: growing moves the values to a new
    /// array, and writes through an older reference would be lost. With 4 of 4 slots used, a fifth
    /// property makes both arrays 8 long and gets slot 4.
    /// </summary>
    private ref Value At(int id)
    {
        var i = _ids.AsSpan(0, Count).IndexOf(id);
        if (i < 0)
        {
            if (Count == _ids.Length)
            {
                Array.Resize(ref _ids, Count * 2);
                Array.Resize(ref _values, Count * 2);
            }

            i = Count++;
            _ids[i] = id;
        }

        return ref _values[i];
    }

    private struct Value
    {
        public Vector4 Numbers;
        /// <summary>
        /// Null until set; TexturePlace then gives scale 1 and offset 0.
        /// </summary>
        public Vector4? Place;
        public object? Thing;
    }

    /// <summary>Written in place, because some change every frame.</summary>
    private sealed class MatrixValue
    {
        public Matrix4 Matrix;
    }
}
