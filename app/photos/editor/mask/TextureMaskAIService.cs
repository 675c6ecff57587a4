using Ostrel.Network;
using Ostrel.Service;
using Ostrel.Service.Media;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>Asks a server where the sky is in a camera's picture.</summary>
/// <remarks>Main thread. Without an address in "edition.json" and a key in the configuration there is no such server, and nothing is sent.</remarks>
public sealed class TextureMaskAIService
{
    /// <summary>Nobody waits longer for it, but so long the server may think.</summary>
    public const int MostSeconds = 45;

    private const int MaskSize = 640;
    private const string Prefix = "TextureMaskAIService.GetMaskTextureAsync: ", UnknownType = "Unknown";

    private readonly string _serviceURL = Edition.Address("skyMaskEndpoint");

    public bool IsAvailable => Address != null;

    // Whoever has it may ask: it is never logged.
    private string? Address =>
        _serviceURL.Length == 0 ? null : Authorization.AuthorizationURL(_serviceURL, RemoteConfig.Instance?.GetValue<string>("ai_mask_auth_key"));

    /// <summary>The sky is white in the answer, which belongs to the receiver. None, with a line in the log, when it doesn't come.</summary>
    public async Task<Texture?> GetMaskTextureAsync(Texture picture)
    {
        if (ServiceInitializer.Instance<Effects>()?.Resize(picture, (MaskSize, MaskSize)) is not { } small)
            return null;
        var bytes = small.Encode(PictureFormat.Jpeg);
        small.Dispose();
        if (await GetMaskTextureAsync(bytes) is not { } answer)
            return null;
        if (Texture.Measure(answer) is { Width: <= 4 * MaskSize, Height: <= 4 * MaskSize } && Texture.Decode(answer, isData: true) is { } mask)
        {
            mask.Name = "ai_sky_mask";
            return mask;
        }

        Log.Error(Prefix + "Failed to load image from byte array");
        return null;
    }

    /// <summary>The same for the files of both pictures.</summary>
    public Task<byte[]?> GetMaskTextureAsync(byte[] picture)
    {
        var (type, address) = (GetContentType(picture), Address);
        if (picture.Length == 0 || type == UnknownType || address == null)
        {
            Log.Error(Prefix + (picture.Length == 0 ? "Texture is empty" : type == UnknownType ? "Content type is unknown" : "authKey is empty"));
            return Task.FromResult<byte[]?>(null);
        }

        var result = new TaskCompletionSource<byte[]?>();
        var headers = new Dictionary<string, string> { ["Content-Type"] = type };
        Http.Send(new("POST", address, headers, picture, TimeSpan.FromSeconds(MostSeconds)), reply =>
        {
            if (reply.Error != null)
                Log.Error($"TextureMaskAIService. Status = {reply.Code} - {reply.Error}");
            result.SetResult(reply.Error == null ? reply.Bytes : null);
        });
        return result.Task;
    }

    /// <summary>Of a picture's file, by its first bytes.</summary>
    public static string GetContentType(ReadOnlySpan<byte> bytes) => bytes switch
    {
        { Length: < 8 } => UnknownType,
        [0xFF, 0xD8, ..] => "image/jpeg",
        [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A, ..] => "image/png",
        _ => UnknownType,
    };
}
