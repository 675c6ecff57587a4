namespace Ostrel;

/// <summary>Pages on this machine: copies of the shipped ones in the cache, and pages written beside them for one view.</summary>
public static class LocalHtmlWebViewExtensions
{
    private const string Folder = "HTML", List = "html.txt", TemporaryStart = "temporary-";

    // Of the pages that this run has copied; none before.
    private static string? _language;

    static LocalHtmlWebViewExtensions() => Engine.OnReset(() => _language = null);

    internal static string LocalFolder => Path.GetFullPath(Path.Combine(Paths.TemporaryCachePath, Folder));

    extension(WebView webView)
    {
        public string LocalHtmlPath
        {
            get
            {
                PrepareLocalHtmlData(force: false);
                return LocalFolder;
            }
        }

        /// <summary>Without a slash at its end.</summary>
        public string LocalHtmlUrl => new Uri(webView.LocalHtmlPath).AbsoluteUri;

        public bool LoadLocalURL(string url)
        {
            PrepareLocalHtmlData(force: false);
            return webView.LoadURL(url);
        }

        /// <returns>False when it can't be written.</returns>
        public bool LoadHtmlStringWithLocalHtmlResources(string htmlString)
        {
            var name = TemporaryStart + Path.ChangeExtension(Path.GetRandomFileName(), "html");
            return Utils.WriteAllTextSafe(Path.Combine(webView.LocalHtmlPath, name), htmlString)
                && webView.Load($"{webView.LocalHtmlUrl}/{name}", isTemporary: true);
        }

        /// <summary>None when it can't be read.</summary>
        public string? ReadTextLocalHtmlResource(string path)
        {
            PrepareLocalHtmlData(force: false);
            return Utils.ReadAllTextSafe(path);
        }
    }

    /// <summary>
    /// Copies the shipped pages when the folder is missing, and once in a run, since a new version may have others.
    /// A page that also lies in the folder of the user's language is taken from there: its address is the same in all of them.
    /// </summary>
    public static void PrepareLocalHtmlData(bool force)
    {
        var language = Localization.ActiveLanguage;
        if (!force && _language == language && Directory.Exists(LocalFolder))
            return;
        Directory.CreateDirectory(LocalFolder);
        if (_language == null)
            foreach (var left in Directory.GetFiles(LocalFolder, TemporaryStart + "*.html"))
                Utils.DeleteFileSafe(left);
        _language = language;
        const StringSplitOptions Names = StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries;
        foreach (var name in (Utils.LoadTextFromStreamingAssets(List) ?? "").Split('\n', Names))
        {
            var translated = Path.Combine(Folder, language, name);
            if (Utils.LoadBinaryFromStreamingAssets(Folders.Locate(translated) != null ? translated : Path.Combine(Folder, name)) is not { } page
                || !Utils.WriteAllBytesSafe(Path.Combine(LocalFolder, name), page))
                Log.Error($"The page {name} is missing");
        }
    }
}
