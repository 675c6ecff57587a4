namespace Ostrel.Service.Media;

/// <param name="texture">Null when the load has failed.</param>
public delegate void TextureLoadedCompletionHandler(MediaFile media, Texture? texture);

/// <returns>False withdraws the request.</returns>
public delegate bool TextureLoadAssuranceHandler(MediaFile file);
public delegate void TextureLoadingStartedHandler(MediaFile file);

/// <summary>Whom a request for a picture tells of its fate.</summary>
/// <param name="assurance">Asked when the request's turn has come.</param>
public sealed class LoadingArgs(TextureLoadedCompletionHandler? completion, TextureLoadAssuranceHandler? assurance = null,
    TextureLoadingStartedHandler? loadingStarted = null)
{
    public TextureLoadedCompletionHandler? Completion { get; } = completion;
    public TextureLoadAssuranceHandler? Assurance { get; } = assurance;
    public TextureLoadingStartedHandler? LoadingStarted { get; } = loadingStarted;
}
