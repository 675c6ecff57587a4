using QRCoder;

namespace Ostrel.NoctovaPro;

/// <summary>The code on shared cards that leads to the program's own page.</summary>
internal static class ShareCode
{
    // Pixels. The code's own pale border is part of it, or nobody's camera finds it.
    private const int Side = 128;

    /// <summary>None in an edition without a page.</summary>
    [Resource("Textures/Sharing/qr-code-android-and-ios")]
    private static Texture? Make() => SharingManager.ShareUrlOfProgram is { Length: > 0 } address ? Draw(address) : null;

    private static Texture Draw(string address)
    {
        using var code = QRCodeGenerator.GenerateQrCode(address, QRCodeGenerator.ECCLevel.M);
        var modules = code.ModuleMatrix;
        var (count, size) = (modules.Count, Math.Max(1, Side / modules.Count));

        // Every module has as many whole pixels, and what is left stands round them.
        var picture = new Texture(Math.Max(Side, count), Math.Max(Side, count), PixelFormat.Rgba8) { Name = "code" };
        var margin = (picture.Width - (count * size)) / 2;
        var pixels = picture.Pixels();
        pixels.Fill(byte.MaxValue);
        for (var y = 0; y < count * size; y++)
            for (var x = 0; x < count * size; x++)
                if (modules[count - 1 - (y / size)][x / size])
                    pixels.Slice((((y + margin) * picture.Width) + x + margin) * 4, 3).Clear();
        return picture;
    }
}
