using QRCoder;

namespace Ostrel.NoctovaPro;

/// <summary>The code on shared cards that leads to the program's own page.</summary>
internal static class ShareCode
{
    // Pixels. Without a pale border of about four modules nobody's camera finds the code.
    private const int Side = 128, Border = 4, LeastBorder = 3;

    /// <summary>None in an edition without a page.</summary>
    [Resource("Textures/Sharing/qr-code-android-and-ios", IsOfUser = true)]
    private static Texture? Make() => SharingManager.ShareUrlOfProgram is { Length: > 0 } address ? Draw(address) : null;

    private static Texture Draw(string address)
    {
        using var code = QRCodeGenerator.GenerateQrCode(address, QRCodeGenerator.ECCLevel.M);
        var modules = code.ModuleMatrix;
        var count = modules.Count - (2 * Border);

        // Every module has as many whole pixels, and what is left is the border.
        var size = Math.Max(1, Side / (count + (2 * LeastBorder)));
        var side = Math.Max(Side, (count + (2 * LeastBorder)) * size);
        var picture = new Texture(side, side, PixelFormat.Rgba8) { Name = "code" };
        var margin = (side - (count * size)) / 2;
        var pixels = picture.Pixels();
        pixels.Fill(byte.MaxValue);
        for (var y = 0; y < count * size; y++)
            for (var x = 0; x < count * size; x++)
                if (modules[Border + count - 1 - (y / size)][Border + (x / size)])
                    pixels.Slice((((y + margin) * picture.Width) + x + margin) * 4, 3).Clear();
        return picture;
    }
}
