using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace Ostrel;

public sealed partial class Mesh
{
    // "TvMs" and the version of the layout: sign, length of name, name, vertex count, flags, bounds,
    // each kind of data that the flags name, group count, and for each group its length and indices. All little-endian.
    private const uint Sign = 0x734D7654;
    private const int Version = 1;
    private const int HasNeverCull = 1 << 8;

    // Smaller ones are moved into the world to be drawn with others, and cost little.
    private const int VerticesToLeaveToDriver = 1000;

    /// <summary>Reads a ".mesh" file; none if it is damaged. Any thread.</summary>
    public static Mesh? Decode(ReadOnlySpan<byte> file)
    {
        var reader = new Reader(file);
        if ((uint)reader.Int() != Sign || reader.Int() != Version)
            return null;
        var name = Encoding.UTF8.GetString(reader.Items<byte>(reader.Int()));
        var (vertices, flags) = (reader.Int(), reader.Int());
        var bounds = reader.Items<Bounds>(1);
        if (reader.IsDamaged)
            return null;

        var mesh = new Mesh { Name = name, NeverCull = (flags & HasNeverCull) != 0 };
        Read(ref reader, mesh._positions, 0);
        Read(ref reader, mesh._normals, 1);
        Read(ref reader, mesh._tangents, 2);
        Read(ref reader, mesh._colors, 3);
        Read(ref reader, mesh._uv0, 4);
        Read(ref reader, mesh._uv1, 5);
        Read(ref reader, mesh._uv2, 6);
        var groups = reader.Int();
        for (var group = 0; group < groups && !reader.IsDamaged; group++)
        {
            var indices = reader.Items<int>(reader.Int());

            // The driver trusts indices: one beyond the vertices would end the program.
            if (!indices.IsEmpty && (mesh.VertexCount == 0 || indices.ContainsAnyExceptInRange(0, mesh.VertexCount - 1)))
                reader.IsDamaged = true;

            mesh.SetTriangles(indices, group);
        }

        if (reader.IsDamaged || !reader.IsAtEnd)
        {
            mesh.Dispose();
            return null;
        }

        mesh.Bounds = bounds[0];
        mesh.NoteSize();
        if (vertices >= VerticesToLeaveToDriver)
            mesh.LeaveToDriver();
        return mesh;

        void Read<T>(ref Reader reader, VertexData<T> data, int bit) where T : unmanaged
        {
            if ((flags & (1 << bit)) != 0)
                data.Set(reader.Items<T>(vertices));
        }
    }

    /// <summary>Of what stays as it is only the driver keeps a copy, once it has drawn it.</summary>
    public void LeaveToDriver()
    {
        foreach (var data in All())
        {
            data.IsLeftToDriver = true;
        }

        foreach (var group in _groups)
        {
            group.IsLeftToDriver = true;
        }
    }

    public byte[] Encode()
    {
        var file = new MemoryStream();
        var flags = NeverCull ? HasNeverCull : 0;
        for (var bit = 0; bit < All().Length; bit++)
        {
            if (All()[bit].Count == VertexCount)
                flags |= 1 << bit;
        }

        var name = Encoding.UTF8.GetBytes(Name);
        Write<int>([unchecked((int)Sign), Version, name.Length]);
        Write<byte>(name);
        Write<int>([VertexCount, flags]);
        Write<Bounds>([Bounds]);
        WriteVertices(Positions);
        WriteVertices(Normals);
        WriteVertices(Tangents);
        WriteVertices(Colors);
        WriteVertices(Uv0);
        WriteVertices(Uv1);
        WriteVertices(Uv2);
        Write<int>([GroupCount]);
        for (var group = 0; group < GroupCount; group++)
        {
            Write<int>([Triangles(group).Length]);
            Write(Triangles(group));
        }

        return file.ToArray();

        void Write<T>(ReadOnlySpan<T> items) where T : unmanaged => file.Write(MemoryMarshal.AsBytes(items));

        void WriteVertices<T>(ReadOnlySpan<T> items) where T : unmanaged
        {
            if (items.Length == VertexCount)
                Write(items);
        }
    }

    /// <summary>Goes through a file; past its end everything reads as empty.</summary>
    private ref struct Reader(ReadOnlySpan<byte> rest)
    {
        private ReadOnlySpan<byte> _rest = rest;

        public bool IsDamaged { get; set; }

        public readonly bool IsAtEnd => _rest.IsEmpty;

        public int Int()
        {
            var bytes = Items<byte>(sizeof(int));
            return bytes.IsEmpty ? 0 : BinaryPrimitives.ReadInt32LittleEndian(bytes);
        }

        public unsafe ReadOnlySpan<T> Items<T>(int count) where T : unmanaged
        {
            if (count < 0 || (long)count * sizeof(T) > _rest.Length)
            {
                IsDamaged = true;
                return [];
            }

            var items = _rest[..(count * sizeof(T))];
            _rest = _rest[items.Length..];
            return MemoryMarshal.Cast<byte, T>(items);
        }
    }
}
