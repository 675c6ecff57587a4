using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;

namespace Ostrel;

public static partial class Localization
{
    private const string Folder = "Localization/";

    // Questions and answers are shipped in a folder of their own: those that were downloaded come first.
    private const string HelpTable = "faq";
    private const string HelpFolder = "faq/";

    // A map for each table, so that a look-up builds no text. A language that lacks a table has the English one in its place.
    private static readonly ConcurrentDictionary<string, ConcurrentDictionary<string, StringList?>> _tables = new(StringComparer.Ordinal);
    private static readonly ConcurrentDictionary<string, bool> _reportedInBackground = new(StringComparer.Ordinal);

    /// <summary>The whole table; the English one where the language has none, null where nobody has it.</summary>
    public static StringList? GetTranslations(string translationsID, string? language = null)
    {
        language ??= ActiveLanguage;
        var languages = _tables.GetOrAdd(translationsID, static _ => new(StringComparer.Ordinal));
        if (languages.TryGetValue(language, out var table))
            return table;

        if (Dispatcher.CurrentThreadId is { } main && main != Environment.CurrentManagedThreadId && _reportedInBackground.TryAdd(translationsID, true))
            CrashReporterHelper.Log($"GetTranslation.InBackgroundThread: {translationsID} {language} stack: {new StackTrace()}");
        return languages.GetOrAdd(language, GetLocalizationStringList(translationsID, language));
    }

    /// <summary>From the shipped texts, else from the user's folder.</summary>
    public static StringList? GetLocalizationStringList(string translationsID, string? language) =>
        translationsID == HelpTable
            ? GetHelp(LanguagePath(language)) ?? GetHelp(DefaultLanguage)
            : GetLocalizationFromStreamingAssets(translationsID, language) ?? GetLocalizationFromPersistentPath(translationsID, language);

    public static StringList? GetLocalizationFromStreamingAssets(string translationsID, string? language) =>
        Find(stem => Utils.LoadBinaryFromStreamingAssets(stem), translationsID, language);

    public static StringList? GetLocalizationFromPersistentPath(string translationsID, string? language) =>
        Find(stem => Utils.ReadAllBytesSafe(Path.Combine(Paths.PersistentDataPath, stem)), translationsID, language);

    /// <summary>A table has come or gone: the next look-up reads it anew.</summary>
    internal static void Forget(string translationsID) => _tables.TryRemove(translationsID, out _);

    private static StringList? GetHelp(string languagePath) =>
        Read(stem => Utils.ReadAllBytesSafe(Path.Combine(Paths.PersistentDataPath, stem)), languagePath, HelpTable)
        ?? Read(Utils.LoadBinaryFromStreamingAssets, languagePath, HelpTable, HelpFolder);

    private static StringList? Find(Func<string, byte[]?> read, string id, string? language) =>
        Read(read, LanguagePath(language), id) ?? Read(read, DefaultLanguage, id);

    private static StringList? Read(Func<string, byte[]?> read, string languagePath, string id, string folder = Folder)
    {
        var file = folder + languagePath + (id.Length > 0 ? "_" + id : "") + ".strings";
        if (read(file) is not { } bytes)
            return null;
        try
        {
            // A byte-order mark selects another encoding.
            using var reader = new StreamReader(new MemoryStream(bytes), Encoding.UTF8);
            return bytes.Length > 0 ? StringList.Read(reader) : throw new FormatException("it is empty");
        }
        catch (FormatException e)
        {
            Log.Error($"Localization: {file}: {e.Message}");
            if (File.Exists(Path.Combine(Folders.BuiltContent, file)))
                Resources.TellDamage();
            return null;
        }
    }

    private static void Forget()
    {
        // Dates follow the language as long as no region was chosen.
        if (_activeRegion == null)
            _regionCulture = null;
        _tables.Clear();
        _reportedInBackground.Clear();
    }
}
