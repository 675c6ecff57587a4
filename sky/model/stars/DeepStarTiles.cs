using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using Ostrel.Sky.Data;

namespace Ostrel.Sky;

/// <summary>
/// The stars that only a telescope shows, in tiles of half a degree, the brightest of each tile first: a whole number of 32 bits for each,
/// with its place in the tile, exact to half a second of arc, its magnitude and its colour; and one of 16 bits with its number in the catalogue.
/// </summary>
/// <remarks>Any thread.</remarks>
public sealed class DeepStarTiles
{
    /// <summary>Where the program has them.</summary>
    public const string Path = "catalogs/deep-stars.bytes";

    /// <summary>Magnitude of the first of them: the tables have all stars that are brighter.</summary>
    public const float First = 7;

    /// <summary>Nearly all stars down to this magnitude are known: nobody needs to invent them for a cluster.</summary>
    public const float Complete = 11.3f;

    // "TvDt"
    private const int Sign = 0x74447654;
    private const int Rows = 360;
    private const double Side = 180.0 / Rows;

    // Bits: 7 for the magnitude, 3 for one of the colours that stars are drawn in, 11 for each way in the tile.
    private const int Steps = 2048;
    private const float MagnitudeStep = 0.04f;

    // A tile has parts of up to four regions of the catalogue. In the list of regions, the last one of each tile has this bit.
    private const int MostRegions = 4;
    private const ushort IsLast = 1 << 15;

    // They take 13 MB, which few views need: whoever uses them keeps them.
    private static readonly Lock _sync = new();
    private static readonly WeakReference<Task<DeepStarTiles?>> _shipped = new(null!);

    private readonly int[] _columns = new int[Rows];
    private readonly int[] _firstOfRow = new int[Rows + 1];
    private readonly int[] _starts;
    private readonly byte[] _file;
    private readonly int _places, _numbers, _regions, _parts;

    private DeepStarTiles(byte[] file)
    {
        Divide(_columns, _firstOfRow);
        var tiles = _firstOfRow[Rows];
        const int Head = 3 * sizeof(int);
        var counts = Head + (sizeof(ushort) * tiles);
        if (file.Length < counts || BinaryPrimitives.ReadInt32LittleEndian(file) != Sign)
            throw new InvalidDataException("it isn't a file of faint stars");
        _starts = new int[tiles + 1];
        var its = MemoryMarshal.Cast<byte, ushort>(file.AsSpan(Head, counts - Head));
        for (var i = 0; i < tiles; i++)
            _starts[i + 1] = _starts[i] + its[i];
        _places = counts;
        _numbers = _places + (sizeof(uint) * _starts[tiles]);
        _regions = _numbers + (sizeof(ushort) * _starts[tiles]);
        _parts = _regions + (sizeof(ushort) * BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(sizeof(int))));
        if (file.Length != _parts + (sizeof(uint) * (long)BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(2 * sizeof(int)))))
            throw new InvalidDataException("it is cut off");
        _file = file;
    }

    /// <summary>
    /// Those of the program, for as long as somebody holds this task. The first question reads the file, which takes a moment; without a file there are none.
    /// </summary>
    public static Task<DeepStarTiles?> Shipped
    {
        get
        {
            lock (_sync)
            {
                if (!_shipped.TryGetTarget(out var read))
                    _shipped.SetTarget(read = Task.Run(ReadShipped));
                return read;
            }
        }
    }

    public int Count => _starts[^1];

    private ReadOnlySpan<uint> Places => MemoryMarshal.Cast<byte, uint>(_file.AsSpan(_places.._numbers));
    private ReadOnlySpan<ushort> Numbers => MemoryMarshal.Cast<byte, ushort>(_file.AsSpan(_numbers.._regions));
    private ReadOnlySpan<ushort> Regions => MemoryMarshal.Cast<byte, ushort>(_file.AsSpan(_regions.._parts));

    /// <summary>Of the few stars that aren't the first light of their number: the index and the part, in order.</summary>
    private ReadOnlySpan<uint> Parts => MemoryMarshal.Cast<byte, uint>(_file.AsSpan(_parts));

    /// <summary>It keeps the file.</summary>
    /// <exception cref="InvalidDataException">It is cut off, or something else.</exception>
    public static DeepStarTiles Read(byte[] file) => new(file);

    /// <summary>The record of the star with this number, made of its tile; null for a number of another catalogue.</summary>
    public static Data.Star? Record(int id)
    {
        if (TychoNumber.Of(id) is not { } number || Shipped.Result is not { } tiles || tiles.Find(number) is not { } star)
            return null;
        var place = SkyUtils.WorldToRaDec((Vector3D)star.Direction);
        return new() { Id = id, Ra = place.X, Dec = place.Y, Magnitude = Math.Round(star.Magnitude, 2), Bv = star.Bv, Tycho2 = number.ToString() };
    }

    /// <param name="stars">Degrees, visual magnitude and colour index, in any order.</param>
    public static byte[] Pack(IEnumerable<(TychoNumber Number, double Ra, double Dec, float Magnitude, float Bv)> stars)
    {
        var (columns, first) = (new int[Rows], new int[Rows + 1]);
        Divide(columns, first);
        var tiles = new List<(uint Place, TychoNumber Number)>?[first[Rows]];
        foreach (var (number, ra, dec, magnitude, bv) in stars)
        {
            var row = Math.Clamp((int)((dec + 90) / Side), 0, Rows - 1);
            var across = ((ra % 360) + 360) % 360 / 360 * columns[row];
            var column = Math.Min((int)across, columns[row] - 1);
            var (x, y) = ((uint)Math.Min((across - column) * Steps, Steps - 1), (uint)Math.Clamp((((dec + 90) / Side) - row) * Steps, 0, Steps - 1));
            var light = (uint)Math.Clamp(MathF.Round((magnitude - First) / MagnitudeStep), 0, 127);
            (tiles[first[row] + column] ??= []).Add(((light << 25) | ((uint)(SkyUtils.ColorIndexFromBV(bv) >> 4) << 22) | (x << 11) | y, number));
        }

        var (places, numbers, regions, parts) = (new List<uint>(), new List<ushort>(), new List<ushort>(), new List<uint>());
        foreach (var tile in tiles)
        {
            List<int> its = [.. (tile ?? []).Select(static star => star.Number.Region).Distinct()];
            if (its.Count > MostRegions)
                throw new InvalidDataException($"a tile has parts of {its.Count} regions");
            foreach (var (place, number) in (tile ?? []).OrderBy(static star => star.Place))
            {
                if (number.Component > 1)
                    parts.Add(((uint)places.Count * MostRegions) + (uint)number.Component);
                places.Add(place);
                numbers.Add((ushort)((number.Star * MostRegions) + its.IndexOf(number.Region)));
            }
            regions.AddRange(its.DefaultIfEmpty().Select(static region => (ushort)region));
            regions[^1] |= IsLast;
        }

        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(Sign);
        writer.Write(regions.Count);
        writer.Write(parts.Count);
        foreach (var tile in tiles)
            writer.Write((ushort)(tile?.Count ?? 0));
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(places)));
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(numbers)));
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(regions)));
        writer.Write(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(parts)));
        writer.Flush();
        return file.ToArray();
    }

    /// <summary>Gives all stars round a direction, down to a magnitude.</summary>
    /// <param name="middle">In the world's axes, of length 1.</param>
    /// <param name="reach">Radians.</param>
    /// <param name="faintest">Magnitude.</param>
    /// <param name="to">Emptied before.</param>
    public void Find(Vector3 middle, float reach, float faintest, List<DeepStar> to)
    {
        to.Clear();
        if (faintest <= First)
            return;
        var last = (uint)Math.Min((faintest - First) / MagnitudeStep, 127);
        var place = SkyUtils.WorldToRaDec((Vector3D)middle);
        var (ra, dec, near) = (place.X * 15.0, (double)place.Y, double.RadiansToDegrees(reach));
        var (from, until) = (Math.Max((int)((dec - near + 90) / Side), 0), Math.Min((int)((dec + near + 90) / Side), Rows - 1));
        var least = MathF.Cos(reach);

        // The parallel on which the circle takes the most of right ascension, or the pole that it holds.
        var widest = double.RadiansToDegrees(Math.Asin(Math.Clamp(Math.Sin(double.DegreesToRadians(dec)) / least, -1, 1)));
        for (var row = from; row <= until; row++)
        {
            var half = HalfWidth(dec, near, Math.Clamp(widest, (row * Side) - 90, ((row + 1) * Side) - 90));
            var side = 360.0 / _columns[row];
            var (left, right) = ((int)Math.Floor((ra - half) / side), (int)Math.Floor((ra + half) / side));
            right = Math.Min(right, left + _columns[row] - 1);
            for (var column = left; column <= right; column++)
                Take(row, ((column % _columns[row]) + _columns[row]) % _columns[row], last, middle, least, to);
        }
    }

    /// <summary>The star with this number, if it is one of these.</summary>
    public DeepStar? Find(TychoNumber number)
    {
        // A region of the catalogue reaches over some twenty tiles, anywhere in the list: to go through all takes a tenth of a millisecond.
        var (tile, inTile) = (0, 0);
        foreach (var region in Regions)
        {
            if ((region & ~IsLast) == number.Region)
            {
                var wanted = (ushort)((number.Star * MostRegions) + inTile);
                for (var i = _starts[tile]; i < _starts[tile + 1]; i++)
                    if (Numbers[i] == wanted && PartOf(i) == number.Component)
                        return At(i, tile);
            }
            (tile, inTile) = (region & IsLast) != 0 ? (tile + 1, 0) : (tile, inTile + 1);
        }
        return null;
    }

    /// <summary>What the catalogue calls one of these stars.</summary>
    public TychoNumber NumberOf(int index)
    {
        var (tile, region) = (TileOf(index), 0);
        for (var before = 0; before < tile; region++)
            if ((Regions[region] & IsLast) != 0)
                before++;
        return new(Regions[region + (Numbers[index] % MostRegions)] & ~IsLast, Numbers[index] / MostRegions, PartOf(index));
    }

    /// <summary>All of them, tile by tile.</summary>
    public IEnumerable<DeepStar> All()
    {
        for (var tile = 0; tile + 1 < _starts.Length; tile++)
            for (var i = _starts[tile]; i < _starts[tile + 1]; i++)
                yield return At(i, tile);
    }

    private static DeepStarTiles? ReadShipped()
    {
        try
        {
            return Read(File.ReadAllBytes(Folders.Locate(Path) ?? throw new InvalidDataException("it is missing")));
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"No stars beyond the catalogue: \"{Path}\" can't be used, {e.Message}");
            return null;
        }
    }

    private int PartOf(int index)
    {
        var parts = Parts;
        var (low, high) = (0, parts.Length);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (parts[middle] / MostRegions < index)
                low = middle + 1;
            else
                high = middle;
        }
        return low < parts.Length && parts[low] / MostRegions == index ? (int)(parts[low] % MostRegions) : 1;
    }

    /// <summary>Empty tiles begin where the next one does.</summary>
    private int TileOf(int index)
    {
        var (low, high) = (0, _starts.Length - 1);
        while (low + 1 < high)
        {
            var middle = (low + high) / 2;
            if (_starts[middle] <= index)
                low = middle;
            else
                high = middle;
        }
        return low;
    }

    private DeepStar At(int index, int tile)
    {
        var row = Array.BinarySearch(_firstOfRow, tile);
        row = row < 0 ? ~row - 1 : row;
        return At(index, row, tile - _firstOfRow[row]);
    }

    private DeepStar At(int index, int row, int column)
    {
        var star = Places[index];
        var ra = (column + ((((star >> 11) & (Steps - 1)) + 0.5) / Steps)) * 24 / _columns[row];
        var direction = (Vector3)SkyUtils.RaDecToWorld(ra, ((row + (((star & (Steps - 1)) + 0.5) / Steps)) * Side) - 90);
        return new(index, direction, First + ((star >> 25) * MagnitudeStep), (byte)((star >> 22) & 7));
    }

    private void Take(int row, int column, uint last, Vector3 middle, float least, List<DeepStar> to)
    {
        var tile = _firstOfRow[row] + column;
        var places = Places;
        for (var i = _starts[tile]; i < _starts[tile + 1] && places[i] >> 25 <= last; i++)
            if (At(i, row, column) is var star && Vector3.Dot(star.Direction, middle) >= least)
                to.Add(star);
    }

    /// <summary>Degrees of right ascension; nothing where a parallel misses the circle, all round where that holds the pole.</summary>
    private static double HalfWidth(double dec, double near, double parallel)
    {
        var (sinD, cosD) = Math.SinCos(double.DegreesToRadians(dec));
        var (sinP, cosP) = Math.SinCos(double.DegreesToRadians(parallel));
        var cos = (Math.Cos(double.DegreesToRadians(near)) - (sinD * sinP)) / Math.Max(cosD * cosP, 1e-9);
        return cos >= 1 ? 0 : cos <= -1 ? 180 : double.RadiansToDegrees(Math.Acos(cos));
    }

    private static void Divide(int[] columns, int[] first)
    {
        for (var row = 0; row < Rows; row++)
        {
            var nearest = Math.Min(Math.Abs((row * Side) - 90), Math.Abs(((row + 1) * Side) - 90));
            columns[row] = Math.Max((int)Math.Ceiling(360 / Side * Math.Cos(double.DegreesToRadians(nearest))), 1);
            first[row + 1] = first[row] + columns[row];
        }
    }
}
