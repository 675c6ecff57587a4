using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Ostrel.Sky;

/// <summary>
/// The stars that only a telescope shows, in tiles of half a degree, the brightest of each tile first: a whole number of 32 bits for each,
/// with its place in the tile, exact to half a second of arc, its magnitude and its colour.
/// </summary>
public sealed class DeepStarTiles
{
    /// <summary>The other tables have all stars that are brighter.</summary>
    public const float First = 7;

    /// <summary>Nearly all stars down to this magnitude are known: nobody needs to invent them for a cluster.</summary>
    public const float Complete = 11.3f;

    // "TvDs"
    private const int Sign = 0x73447654;
    private const int Rows = 360;
    private const double Side = 180.0 / Rows;

    // Bits: 7 for the magnitude, 3 for one of the colours that stars are drawn in, 11 for each way in the tile.
    private const int Steps = 2048;
    private const float Brightest = 5.7f, MagnitudeStep = 0.05f;

    private readonly int[] _columns = new int[Rows];
    private readonly int[] _firstOfRow = new int[Rows + 1];
    private readonly int[] _starts;
    private readonly byte[] _file;
    private readonly int _head;

    private DeepStarTiles(byte[] file)
    {
        Divide(_columns, _firstOfRow);
        var tiles = _firstOfRow[Rows];
        var (head, counts) = (sizeof(int), sizeof(ushort) * tiles);
        if (file.Length < head + counts || BinaryPrimitives.ReadInt32LittleEndian(file) != Sign)
            throw new InvalidDataException("it isn't a file of faint stars");
        _starts = new int[tiles + 1];
        var its = MemoryMarshal.Cast<byte, ushort>(file.AsSpan(head, counts));
        for (var i = 0; i < tiles; i++)
            _starts[i + 1] = _starts[i] + its[i];
        if (file.Length != head + counts + (sizeof(uint) * _starts[tiles]))
            throw new InvalidDataException("it is cut off");
        (_file, _head) = (file, head + counts);
    }

    public int Count => Stars.Length;

    private ReadOnlySpan<uint> Stars => MemoryMarshal.Cast<byte, uint>(_file.AsSpan(_head));

    /// <summary>It keeps the file.</summary>
    /// <exception cref="InvalidDataException">It is cut off, or something else.</exception>
    public static DeepStarTiles Read(byte[] file) => new(file);

    /// <param name="stars">Degrees, visual magnitude and colour index, in any order.</param>
    public static byte[] Pack(IEnumerable<(double Ra, double Dec, float Magnitude, float Bv)> stars)
    {
        var (columns, first) = (new int[Rows], new int[Rows + 1]);
        Divide(columns, first);
        var tiles = new List<uint>?[first[Rows]];
        foreach (var (ra, dec, magnitude, bv) in stars)
        {
            var row = Math.Clamp((int)((dec + 90) / Side), 0, Rows - 1);
            var across = ((ra % 360) + 360) % 360 / 360 * columns[row];
            var column = Math.Min((int)across, columns[row] - 1);
            var (x, y) = ((uint)Math.Min((across - column) * Steps, Steps - 1), (uint)Math.Clamp((((dec + 90) / Side) - row) * Steps, 0, Steps - 1));
            var light = (uint)Math.Clamp(MathF.Round((magnitude - Brightest) / MagnitudeStep), 0, 127);
            (tiles[first[row] + column] ??= []).Add((light << 25) | ((uint)(SkyUtils.ColorIndexFromBV(bv) >> 4) << 22) | (x << 11) | y);
        }
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(Sign);
        foreach (var tile in tiles)
            writer.Write((ushort)(tile?.Count ?? 0));
        foreach (var star in tiles.SelectMany(static tile => tile?.Order() ?? Enumerable.Empty<uint>()))
            writer.Write(star);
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
        if (faintest <= Brightest)
            return;
        var last = (uint)Math.Min((faintest - Brightest) / MagnitudeStep, 127);
        var place = SkyUtils.WorldToRaDec((Vector3D)middle);
        var (ra, dec, near) = (place.X * 15.0, (double)place.Y, double.RadiansToDegrees(reach));
        var (from, until) = (Math.Max((int)((dec - near + 90) / Side), 0), Math.Min((int)((dec + near + 90) / Side), Rows - 1));
        var least = MathF.Cos(reach);
        for (var row = from; row <= until; row++)
        {
            // How far the circle reaches to both sides in the row of tiles.
            var (low, high) = ((row * Side) - 90, ((row + 1) * Side) - 90);
            var half = Math.Max(HalfWidth(dec, near, low), HalfWidth(dec, near, high));
            if (dec > low && dec < high)
                half = Math.Max(half, HalfWidth(dec, near, dec));
            half = Math.Min(half + Side, 180);
            var side = 360.0 / _columns[row];
            var (left, right) = ((int)Math.Floor((ra - half) / side), (int)Math.Floor((ra + half) / side));
            right = Math.Min(right, left + _columns[row] - 1);
            for (var column = left; column <= right; column++)
                Take(row, ((column % _columns[row]) + _columns[row]) % _columns[row], last, middle, least, to);
        }
    }

    private void Take(int row, int column, uint last, Vector3 middle, float least, List<DeepStar> to)
    {
        var tile = _firstOfRow[row] + column;
        foreach (var star in Stars[_starts[tile].._starts[tile + 1]])
        {
            if (star >> 25 > last)
                return;
            var ra = (column + ((((star >> 11) & 2047) + 0.5) / Steps)) * 24 / _columns[row];
            var direction = (Vector3)SkyUtils.RaDecToWorld(ra, ((row + (((star & 2047) + 0.5) / Steps)) * Side) - 90);
            if (Vector3.Dot(direction, middle) >= least)
                to.Add(new(direction, Brightest + ((star >> 25) * MagnitudeStep), (byte)((star >> 22) & 7)));
        }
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

/// <param name="Direction">In the world's axes.</param>
/// <param name="Magnitude">Visual.</param>
/// <param name="Color">Which of the eight pictures it has.</param>
public readonly record struct DeepStar(Vector3 Direction, float Magnitude, byte Color);
