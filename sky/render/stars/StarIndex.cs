using System.Buffers.Binary;

namespace Ostrel.Sky;

/// <summary>Which star stands at which place of which star mesh. A slot is mesh times 16384 plus the place in the mesh.</summary>
public sealed class StarIndex
{
    public const int SlotsPerMesh = 16384;
    private const int MeshBits = 14;
    private const int MaxMeshes = 256;

    private readonly Dictionary<int, int> _slots;
    private int[] _ids;

    private StarIndex(int meshes) => (_slots, _ids) = (new Dictionary<int, int>(meshes * SlotsPerMesh), new int[meshes * SlotsPerMesh]);

    public static StarIndex Empty => new(0);

    /// <summary>Reads the number of meshes, the number of stars in each, and all their ids, whole numbers of 32 bits each.</summary>
    /// <exception cref="InvalidDataException">The file is cut off, or names more stars than a mesh holds.</exception>
    public static StarIndex Read(ReadOnlySpan<byte> file)
    {
        var meshes = Int(file, 0);
        if (meshes is < 0 or > MaxMeshes)
            throw new InvalidDataException($"it lists {meshes} meshes");
        var index = new StarIndex(meshes);
        var place = 1 + meshes;
        for (var mesh = 0; mesh < meshes; mesh++)
        {
            var count = Int(file, 1 + mesh);
            if (count is < 0 or > SlotsPerMesh)
                throw new InvalidDataException($"it lists {count} stars for mesh {mesh}");
            for (var i = 0; i < count; i++)
                index.Set(Int(file, place++), (mesh * SlotsPerMesh) + i);
        }
        return index;
    }

    public static int MeshOf(int slot) => (slot >> MeshBits) & (MaxMeshes - 1);
    public bool TryGetSlot(int id, out int slot) => _slots.TryGetValue(id, out slot);

    /// <summary>0 for a slot that the file left empty, -1 for one beyond it.</summary>
    public int Id(int mesh, int place) => (mesh * SlotsPerMesh) + place is var slot && slot < _ids.Length ? _ids[slot] : -1;

    public void Grow(int meshes)
    {
        var before = _ids.Length;
        if (before >= meshes * SlotsPerMesh)
            return;
        Array.Resize(ref _ids, meshes * SlotsPerMesh);
        _ids.AsSpan(before).Fill(-1);
    }

    public void Set(int id, int slot) => (_slots[id], _ids[slot]) = (slot, id);

    private static int Int(ReadOnlySpan<byte> file, int place) =>
        (place + 1) * sizeof(int) <= file.Length
            ? BinaryPrimitives.ReadInt32LittleEndian(file[(place * sizeof(int))..])
            : throw new InvalidDataException("it is cut off");
}
