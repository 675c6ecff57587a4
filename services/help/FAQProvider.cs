using System.Text.Json.Nodes;
using Ostrel.Network;

namespace Ostrel.Service;

/// <summary>
/// The questions and answers of the list "HELP_FAQ", in the active language.
/// Which there are says "faq.json", a downloaded one before the shipped one.
/// </summary>
/// <remarks>Belongs to the main thread.</remarks>
public static class FAQProvider
{
    private const string Table = "faq";
    private const string FileName = "faq.json";
    private const string TableEnding = "_faq.strings";

    private static bool _isDownloadStarted;

    static FAQProvider() => Engine.OnReset(() => (_isDownloadStarted, FAQItemsCount) = (false, 8));

    /// <summary>Questions of the last list that was made.</summary>
    public static int FAQItemsCount { get; private set; } = 8;

    public static string ServerUrl => Paths.ServerURL + "/FAQ/";
    public static string ArchivePath => Path.Combine(Paths.PersistentDataPath, "faq.zip");

    /// <summary>Where the archive is unpacked.</summary>
    public static string FAQDir => Path.Combine(Paths.PersistentDataPath, "faq");

    /// <summary>Where <see cref="Localization"/> looks for its tables.</summary>
    public static string LocalizationDir => Path.Combine(Paths.PersistentDataPath, "Localization");

    private static string FAQLang => Localization.ActiveLanguagePath;

    /// <summary>First all questions, each leading to its answer below.</summary>
    public static IReadOnlyList<FAQRow> CreateFAQ()
    {
        if (LoadFAQ() is not { } faq)
            return [];
        var texts = new List<(string Question, string Answer)>();
        foreach (var one in faq["FAQ"] as JsonArray ?? [])
            if (one is JsonObject entry && JsonHelper.ParseString(entry["question"]) is { } question && JsonHelper.ParseString(entry["answer"]) is { } answer)
                texts.Add((Localization.Localize(question, Table), Localization.Localize(answer, Table)));
        FAQItemsCount = texts.Count;
        return
        [
            .. texts.Select((text, i) => new FAQRow($"q{i + 1}", text.Question, "", texts.Count + i)),
            .. texts.Select((text, i) => new FAQRow($"a{i + 1}", text.Question, text.Answer, 0)),
        ];
    }

    /// <summary>Null when not even the shipped file can be read.</summary>
    public static JsonObject? LoadFAQ()
    {
        if (RequiredFAQFilesExist(null) && Utils.ReadAllTextSafe(Path.Combine(FAQDir, FileName)) is { } downloaded
            && JsonHelper.ParseToJsonTree(downloaded) is JsonObject faq)
            return faq;
        const string Shipped = "faq/" + FileName;
        if (Utils.LoadTextFromStreamingAssets(Shipped) is not { Length: > 0 } text)
            return null;
        Log.Info("FAQProvider.Loaded FAQ json from localJSONpath " + Paths.Shipped(Shipped));
        return JsonHelper.ParseToJsonTree(text) as JsonObject;
    }

    /// <summary>Whether the questions were downloaded in this language; the active one without a name.</summary>
    public static bool RequiredFAQFilesExist(string? language) =>
        File.Exists(Path.Combine(FAQDir, FileName)) && File.Exists(Path.Combine(LocalizationDir, Localization.LanguagePath(language) + TableEnding));

    /// <summary>Looks for newer ones on the server, once in a run.</summary>
    /// <param name="url">Stands before the archive's name.</param>
    public static void PrepareFAQ(string url)
    {
        Log.Info($"FAQProvider.PrepareFAQ Active Language: {Localization.ActiveLanguage}, system: {Localization.SystemLanguage}, faq: {FAQLang}");
        if (_isDownloadStarted)
            return;
        _isDownloadStarted = true;
        DownloadFile.LoadWithEtag(ServerUrl + url + "faq.zip", ArchivePath, status =>
        {
            if (status == DownloadFile.DownloadStatus.Complete || (status == DownloadFile.DownloadStatus.NotModified && !RequiredFAQFilesExist(null)))
                ExtractFAQ(ArchivePath);
        });
    }

    /// <summary>Unpacks into the folder of the same name and brings the tables to the others.</summary>
    public static void ExtractFAQ(string localArchivePath)
    {
        var folder = Path.ChangeExtension(localArchivePath, null);
        ThreadedExtractor.Extract(localArchivePath, folder, ThreadedExtractor.ExtractMode.FolderMode, result =>
        {
            Log.Info($"FAQProvider.ExtractFAQ  result = {result}");
            if (result == ThreadedExtractor.ExtractResult.ErrorBadArchive)
            {
                // Its tag too, or the server would say for ever that it is as before.
                Utils.DeleteFileSafe(DownloadFile.EtagPath(localArchivePath));
                Utils.DeleteFileSafe(localArchivePath);
            }
            if (result != ThreadedExtractor.ExtractResult.Extracted)
                return;
            foreach (var table in Directory.GetFiles(folder, "*.strings"))
                if (!Utils.MoveFileSafe(table, Path.Combine(LocalizationDir, Path.GetFileName(table))))
                    Log.Error("FAQProvider.ExtractFAQ exception: " + table);
            Localization.Forget(Table);
        });
    }
}
