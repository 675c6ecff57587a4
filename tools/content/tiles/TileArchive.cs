using System.Text;

namespace Ostrel.Content;

/// <summary>Writes the tiles of a globe: a file with the pictures one after another, and an index that tells where each begins and how long it is.</summary>
/// <remarks>
/// The index has the deepest level, the names of faces and of kinds, and then the places, by face, kind, level, column and row.
/// Several may name the same bytes, and a length of 0 means that nothing finer is known than the level above.
/// </remarks>
internal sealed class TileArchive : IDisposable
{
    public const string Main = "_MainTex";
    public const string Relief = "_BumpTex";
    private static readonly string[] _kinds = [Main, Relief];

    private readonly int _deepest;
    private readonly (long Offset, long Length)[] _places;
    private readonly Stream _data;
    private readonly string _index;

    /// <param name="name">"Storage/Moon"</param>
    public TileArchive(StepFiles files, string name, int deepest)
    {
        (_deepest, _index) = (deepest, files.Write(name + ".index"));
        _places = new (long, long)[CubeFace.All.Length * _kinds.Length * First(deepest + 1)];
        _data = File.Create(files.Write(name + ".data"));
    }

    /// <summary>Writes a face at its level and at all coarser ones.</summary>
    public void Add(int face, string kind, int level, IFacePicture picture)
    {
        for (; ; level--, picture = picture.Half())
        {
            var tiles = new byte[picture.Tiles * picture.Tiles][];
            var whole = picture;
            Parallel.For(0, tiles.Length, i => tiles[i] = whole.Encode(i / whole.Tiles, i % whole.Tiles));
            for (var i = 0; i < tiles.Length; i++)
            {
                _places[Record(face, kind, level) + i] = (_data.Position, tiles[i].Length);
                _data.Write(tiles[i]);
            }

            if (level == 0)
                return;
        }
    }

    /// <summary>One picture for all faces, of a globe without this kind.</summary>
    public void AddPlain(string kind, FacePicture picture)
    {
        var tile = picture.Encode(0, 0, isData: true);
        for (var face = 0; face < CubeFace.All.Length; face++)
            _places[Record(face, kind, 0)] = (_data.Position, tile.Length);
        _data.Write(tile);
    }

    public void Dispose()
    {
        _data.Dispose();
        using var writer = new BinaryWriter(File.Create(_index), Encoding.ASCII);
        writer.Write(_deepest);
        foreach (var names in new[] { CubeFace.All.Select(face => face.Name).ToArray(), _kinds })
        {
            writer.Write(names.Length);
            foreach (var name in names)
                writer.Write(name);
        }

        foreach (var (offset, length) in _places)
        {
            writer.Write(offset);
            writer.Write(length);
        }
    }

    private int Record(int face, string kind, int level) => (((face * _kinds.Length) + Array.IndexOf(_kinds, kind)) * First(_deepest + 1)) + First(level);

    /// <summary>How many tiles lie above a level.</summary>
    private static int First(int level) => ((1 << (2 * level)) - 1) / 3;
}
