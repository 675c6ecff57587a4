using System.Buffers.Binary;
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Writes a picture in all its levels of detail: each a file of its own, which holds the smaller ones too for drawing it from afar.</summary>
internal static class LevelFiles
{
    private const int Levels = 5;
    private const int HeadBytes = 128;

    /// <summary>Turns 16 pixels and a grain of 0 to 1 for each into the bytes of a block.</summary>
    private delegate void Encode(ReadOnlySpan<Vector3> pixels, ReadOnlySpan<float> grain, Span<byte> block);

    /// <param name="name">"Planets/Main/Mars": the level and the ending are added.</param>
    /// <param name="largestLod">The level that the whole picture is.</param>
    public static void Write(StepFiles files, string name, GlobePicture picture, int largestLod = Levels - 1) =>
        Write(files, name, picture, largestLod, BlockColours.Bytes, Colours);

    /// <summary>Writes slopes for relief: to the east in red, to the north in green.</summary>
    /// <remarks>Each has blocks of its own. Those of colours have so few steps that they would be seen as squares at a terminator.</remarks>
    /// <param name="largestLod">The level that the whole picture is.</param>
    public static void WriteSlopes(StepFiles files, string name, GlobePicture picture, int largestLod) =>
        Write(files, name, picture, largestLod, 2 * BlockChannel.Bytes, Slopes);

    /// <summary>The root of a slope up to 45 degrees, 0 to 255: on a plain near the terminator the smallest steps are seen.</summary>
    public static float Stored(float slope) => (MathF.CopySign(MathF.Sqrt(Math.Min(MathF.Abs(slope), 1)), slope) + 1) * 127.5f;

    private static void Write(StepFiles files, string name, GlobePicture picture, int largestLod, int blockBytes, Encode encode)
    {
        var levels = new List<(int Size, byte[] Blocks)>();
        for (var level = picture; ; level = level.Half())
        {
            levels.Add((level.Size, Compress(level, blockBytes, encode)));
            if (level.Size == 1)
                break;
        }

        for (var lod = 0; lod <= largestLod; lod++)
        {
            var held = levels[(largestLod - lod)..];
            using var file = File.Create(files.Write($"{LodResourceLoaderHelper.CombineNameWithLOD(name, lod)}.{Utils.BundleExtension}"));
            file.Write(Head(held[0].Size, held.Count, held[0].Blocks.Length, blockBytes == BlockColours.Bytes ? "DXT1"u8 : "BC5U"u8));
            foreach (var (_, blocks) in held)
                file.Write(blocks);
        }
    }

    private static void Colours(ReadOnlySpan<Vector3> pixels, ReadOnlySpan<float> grain, Span<byte> block)
    {
        // Blocks have few colours: a grain finer than their steps hides the edges between them.
        Span<Vector3> colours = stackalloc Vector3[16];
        for (var i = 0; i < 16; i++)
            colours[i] = Vector3.Clamp(Light.ToColour(pixels[i]) + new Vector3((grain[i] - 0.5f) * 2), Vector3.Zero, new(255));
        BlockColours.Compress(colours, block);
    }

    private static void Slopes(ReadOnlySpan<Vector3> pixels, ReadOnlySpan<float> grain, Span<byte> block)
    {
        Span<float> east = stackalloc float[16];
        Span<float> north = stackalloc float[16];
        for (var i = 0; i < 16; i++)
            (east[i], north[i]) = (Stored(pixels[i].X), Stored(pixels[i].Y));
        BlockChannel.Compress(east, block);
        BlockChannel.Compress(north, block[BlockChannel.Bytes..]);
    }

    /// <summary>The published head of a compressed picture with levels.</summary>
    private static byte[] Head(int size, int levels, int bytes, ReadOnlySpan<byte> format)
    {
        const int Caps = 1, Height = 2, Width = 4, Format = 0x1000, Mips = 0x20000, LinearSize = 0x80000;
        const int IsTexture = 0x1000, IsComplex = 8, HasMips = 0x400000, HasFourCC = 4;
        var head = new byte[HeadBytes];
        "DDS "u8.CopyTo(head);
        Put(4, HeadBytes - 4);
        Put(8, Caps | Height | Width | Format | Mips | LinearSize);
        Put(12, size);
        Put(16, size);
        Put(20, bytes);
        Put(28, levels);
        Put(76, 32);
        Put(80, HasFourCC);
        format.CopyTo(head.AsSpan(84));
        Put(108, IsTexture | IsComplex | HasMips);
        return head;

        void Put(int at, int value) => BinaryPrimitives.WriteInt32LittleEndian(head.AsSpan(at), value);
    }

    private static byte[] Compress(GlobePicture level, int blockBytes, Encode encode)
    {
        var size = level.Size;
        var side = (size + 3) / 4;
        var blocks = new byte[side * side * blockBytes];
        Parallel.For(0, side, row =>
        {
            Span<Vector3> pixels = stackalloc Vector3[16];
            Span<float> grain = stackalloc float[16];
            for (var column = 0; column < side; column++)
            {
                for (var i = 0; i < 16; i++)
                {
                    // The smallest levels don't fill a block.
                    var (x, y) = (Math.Min((column * 4) + (i % 4), size - 1), Math.Min((row * 4) + (i / 4), size - 1));
                    pixels[i] = level.Pixels[(y * size) + x];
                    var chance = unchecked((((uint)x * 0x9E3779B1u) ^ ((uint)y * 0x85EBCA77u)) * 0x2C1B3C6Du);
                    grain[i] = ((chance ^ (chance >> 15)) & 255) / 255f;
                }

                encode(pixels, grain, blocks.AsSpan(((row * side) + column) * blockBytes, blockBytes));
            }
        });
        return blocks;
    }
}
