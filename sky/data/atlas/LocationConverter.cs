/*
 * Stores an atlas as two binary files and reads them back from the shipped folder. The files hold
 * no field names, so each Write method and its Load method must keep the same fields in the same
 * order. Loading takes a whole file into memory, and Reader then walks it from front to end, each
 * call cutting its bytes off what is left. A feature's Kind is a place in the array of categories,
 * so the two files must come from the same conversion.
 */
using System.Buffers.Binary;
using System.Text;

namespace Ostrel.Sky.Atlas;

/// <summary>Makes the two files of an atlas from a gazetteer's table, and reads them.</summary>
/// <remarks>
/// Features: their count, then for each latitude, longitude, place (x, y, z), name, size in km, category.
/// Categories: their count, then name and code of each. Little-endian; a text follows its length in bytes, seven bits a byte.
/// </remarks>
public static partial class LocationConverter
{
    /// <summary>
    /// The table's converter writes with the same endings, so its files have the names that loading
    /// looks for.
    /// </summary>
    private const string Folder = "Atlas", FeaturesEnd = "_features.bin", CategoriesEnd = "_categories.bin";

    // With empty texts.
    private const int SmallestFeature = (7 * 4) + 1, SmallestCategory = 2;

    /// <summary>
    /// Throws on bytes that aren't UTF-8 instead of replacing them, which lets Text report a
    /// damaged file.
    /// </summary>
    private static readonly UTF8Encoding _utf8 = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    public static (FeatureData[] Features, Category[] Categories) LoadDataBinary(string planetName) =>
        (LoadFeaturesBinary(planetName), LoadCategoriesBinary(planetName));

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static FeatureData[] LoadFeaturesBinary(string planetName)
    {
        var reader = new Reader(Load(planetName + FeaturesEnd));
        // The count is checked before the array is made, so a damaged one can't claim a huge
        // amount of memory.
        var features = new FeatureData[reader.Count(SmallestFeature)];
        for (var i = 0; i < features.Length; i++)
        {
            var (lat, lon) = (reader.Single(), reader.Single());
            // Initialisers run in the order they are written and each read moves the reader on, so
            // these lines must stay in the file's order.
            features[i] = new()
            {
                Lat = lat,
                Lon = lon,
                Loc = new(reader.Single(), reader.Single(), reader.Single()),
                Name = reader.Text(),
                RealSize = reader.Single(),
                Kind = reader.Int(),
                DrawSize = -1,
            };
        }
        return features;
    }

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static Category[] LoadCategoriesBinary(string planetName)
    {
        var reader = new Reader(Load(planetName + CategoriesEnd));
        var categories = new Category[reader.Count(SmallestCategory)];
        // Index isn't in the file and stays 0; each category gets an empty list of its own.
        for (var i = 0; i < categories.Length; i++)
            categories[i] = new() { Name = reader.Text(), Code = reader.Text(), FdIndexes = [] };
        return categories;
    }

    public static void WriteFeaturesBinary(string path, IReadOnlyList<FeatureData> features) => AtomicFile.Write(path, file => Write(file, features));
    public static void WriteCategoriesBinary(string path, IReadOnlyList<Category> categories) => AtomicFile.Write(path, file => Write(file, categories));

    /// <summary>
    /// A file that isn't there fails with the same exception as a damaged one.
    /// </summary>
    private static byte[] Load(string name) => File.ReadAllBytes(Utils.ShippedPath($"{Folder}/{name}") ?? throw new InvalidDataException(name));

    private static void Write(Stream file, IReadOnlyList<FeatureData> features)
    {
        // Disposing the writer flushes it but leaves the stream open, as that belongs to the
        // caller.
        using var writer = new BinaryWriter(file, _utf8, leaveOpen: true);
        writer.Write(features.Count);
        foreach (var feature in features)
        {
            // Five numbers here and two after the name take 28 bytes, and an empty name one more:
            // the 29 of SmallestFeature.
            foreach (var number in (ReadOnlySpan<float>)[feature.Lat, feature.Lon, feature.Loc.X, feature.Loc.Y, feature.Loc.Z])
                writer.Write(number);
            writer.Write(feature.Name);
            writer.Write(feature.RealSize);
            writer.Write(feature.Kind);
        }
    }

    private static void Write(Stream file, IReadOnlyList<Category> categories)
    {
        using var writer = new BinaryWriter(file, _utf8, leaveOpen: true);
        writer.Write(categories.Count);
        foreach (var category in categories)
        {
            writer.Write(category.Name);
            writer.Write(category.Code);
        }
    }

    /// <summary>Believes no count and no length that the file has no room for.</summary>
    private ref struct Reader(ReadOnlySpan<byte> bytes)
    {
        private ReadOnlySpan<byte> _left = bytes;

        public int Count(int smallestRecord)
        {
            var count = Int();
            // Dividing avoids the overflow that count * smallestRecord could run into. With 290
            // bytes left after the count, 10 features pass and 11 don't.
            return count >= 0 && count <= _left.Length / smallestRecord ? count : throw new InvalidDataException($"{count} records in {_left.Length} bytes");
        }

        public int Int() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));
        public float Single() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

        public string Text()
        {
            var length = 0u;
            for (var shift = 0; ; shift += 7)
            {
                var part = Take(1)[0];
                // The lowest seven bits come first: 200 is stored as 0xC8 0x01, which gives 72 +
                // (1 << 7) = 200.
                length |= (part & 0x7Fu) << shift;
                if (part < 0x80)
                    break;
                // The fifth byte has to be the last, since a shift of 35 would go beyond the 32
                // bits of the length.
                if (shift == 28)
                    throw new InvalidDataException("A text's length has no end");
            }
            try
            {
                return _utf8.GetString(Take(length));
            }
            catch (DecoderFallbackException e)
            {
                throw new InvalidDataException(e.Message, e);
            }
        }

        /// <summary>
        /// The count is unsigned, so a length with its top bit set is too large and is refused, not
        /// taken as negative. Past the check it fits an int.
        /// </summary>
        private ReadOnlySpan<byte> Take(uint count)
        {
            if (count > (uint)_left.Length)
                throw new InvalidDataException($"{count} bytes wanted where {_left.Length} are left");
            var taken = _left[..(int)count];
            _left = _left[(int)count..];
            return taken;
        }
    }
}
