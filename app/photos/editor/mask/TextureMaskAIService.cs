using Ostrel.Network;
using Ostrel.Service;
using Ostrel.Service.Media;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>Asks a server where the sky is in a camera's picture.</summary>
/// <remarks>Main thread. Without an address in "edition.json" and a key in the configuration there is no such server, and nothing is sent.</remarks>
public sealed class TextureMaskAIService
{
    private const int MaskSize = 640;

    private readonly string _serviceURL = Edition.Address("skyMaskEndpoint");

    public bool IsAvailable => Address != null;

    // Whoever has it may ask: it is never logged.
    private string? Address => _serviceURL.Length == 0 ? null : Authorization.AuthorizationURL(_serviceURL, RemoteConfig.Instance?.GetValue<string>("ai_mask_auth_key"));

    /// <summary>The sky is white in the answer, which belongs to the receiver. None, with a line in the log, when it doesn't come.</summary>
    public Task<Texture?> GetMaskTextureAsync(Texture picture)
    {
        if (Address is not { } address || ServiceInitializer.Instance<Effects>()?.Resize(picture, (MaskSize, MaskSize)) is not { } small)
            return Task.FromResult<Texture?>(null);
        var bytes = small.Encode(PictureFormat.Jpeg);
        small.Dispose();
        var result = new TaskCompletionSource<Texture?>();
        Http.Send(new("POST", address, new Dictionary<string, string> { ["Content-Type"] = "image/jpeg" }, bytes), reply =>
        {
            var mask = reply.Error == null ? Read(reply.Bytes) : null;
            if (mask == null)
                Log.Error($"No mask has come for a photo: {reply.Code} {reply.Error ?? "no picture"}");
            result.SetResult(mask);
        });
        return result.Task;
    }

    private static Texture? Read(byte[] file) =>
        Texture.Measure(file) is { Width: <= 4 * MaskSize, Height: <= 4 * MaskSize } ? Texture.Decode(file, isData: true) : null;
}
