namespace Ostrel.Service.Links;

/// <summary>The one way for addresses in both directions: those that open the program, and those that it opens.</summary>
/// <remarks>Belongs to the main thread, except what says otherwise.</remarks>
public sealed class OpenURLManager : Singleton<OpenURLManager>
{
    /// <summary>Links that begin with it open this program.</summary>
    public const string OwnScheme = "noctovapro";

    /// <summary>A link came from outside.</summary>
    public event OpenedByURLEventHandler? OpenedByURL;

    /// <summary>Hands a page or a letter to the program that the user has chosen for it.</summary>
    public static void OpenURL(string url) => Platform.Open(url);

    /// <summary>Any thread.</summary>
    public static void OnOpenedByURL(string url, string? sourceApplication) => Dispatcher.Add(() => Instance?.OpenedByURL?.Invoke(url));
}
