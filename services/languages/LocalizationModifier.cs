using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Ostrel.Network;

namespace Ostrel;

/// <summary>
/// Corrected texts and experiments with texts, which the content server has in one archive. What came in an earlier run counts from the start.
/// </summary>
/// <remarks>Made on the main thread; texts are looked up on any. A look-up builds no text and takes no lock once its table was read.</remarks>
public sealed class LocalizationModifier : ILocalizationModifier
{
    private const string DirectoryName = "LocalizationModifier";
    private const string ExperimentsFilename = "experiments.json";

    /// <summary>What all texts may have, unpacked.</summary>
    private const long MostBytes = 64 << 20;

    // Held while the folder is exchanged or a file of it read.
    private readonly Lock _directorySyncRoot = new();
    private readonly string _url;
    private readonly string _directoryPath = Path.Combine(Paths.PersistentDataPath, DirectoryName);

    // Never changed, only replaced.
    private volatile Dictionary<string, Dictionary<string, string>>? _tagMapping;

    // By table and language; null for a table that isn't there. Replaced as a whole, so that nobody adds an old table to the new ones.
    private volatile ConcurrentDictionary<string, ConcurrentDictionary<string, StringList?>> _tables = new(StringComparer.Ordinal);

    public LocalizationModifier(string url)
    {
        _url = url;
        LoadExperiments();
        Download();
    }

    public event Action? OnMappingUpdated;

    private string ZipPath => _directoryPath + ".zip";

    public bool MapTag(string tag, string table, out string? mappedTag)
    {
        mappedTag = null;
        return _tagMapping is { } mapping && mapping.TryGetValue(table, out var keys) && keys.TryGetValue(tag, out mappedTag);
    }

    public string? Localize(string tag, string table, string language, bool nullIfFail)
    {
        var languages = _tables.GetOrAdd(table, static _ => new(StringComparer.Ordinal));
        if (!languages.TryGetValue(language, out var texts))
            texts = languages.GetOrAdd(language, LoadStringList(table, language));
        return texts != null && texts.TryGetValue(tag, out var text) ? text : nullIfFail ? null : tag;
    }

    private StringList? LoadStringList(string table, string language)
    {
        var path = Path.Combine(_directoryPath, $"{Localization.LanguagePath(language)}_{table}.strings");
        try
        {
            string text;
            lock (_directorySyncRoot)
            {
                if (!File.Exists(path))
                    return null;
                text = File.ReadAllText(path);
            }
            return StringList.Read(text);
        }
        catch (Exception e) when (e is FormatException or IOException or UnauthorizedAccessException)
        {
            Report($"LocalizationModifier: {path}", e);
            return null;
        }
    }

    private void Download() => DownloadFile.LoadWithEtag(_url, ZipPath, status =>
    {
        // An archive that is as before is unpacked again only when its texts are gone.
        if (File.Exists(ZipPath) && (status == DownloadFile.DownloadStatus.Complete || !Directory.Exists(_directoryPath)))
            Http.Run(_ => Task.FromResult(Extract()), false, isExtracted =>
            {
                if (!isExtracted)
                    return;
                _tables = new(StringComparer.Ordinal);
                LoadExperiments();
            });
    });

    /// <summary>Puts the new texts in the place of the old ones in one step, or leaves those and forgets the archive.</summary>
    private bool Extract()
    {
        var temporary = _directoryPath + "_tmp";
        try
        {
            Delete(temporary);
            Directory.CreateDirectory(temporary);
            Zip.ExtractFiles(ZipPath, temporary, MostBytes);
            lock (_directorySyncRoot)
            {
                Delete(_directoryPath);
                Directory.Move(temporary, _directoryPath);
            }
            return true;
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException or NotSupportedException)
        {
            Report($"LocalizationModifier.Extract: error: {ZipPath}", e);
            // So that the next start fetches it again.
            Utils.DeleteFileSafe(DownloadFile.EtagPath(ZipPath));
            Utils.DeleteFileSafe(ZipPath);
            try
            {
                Delete(temporary);
            }
            catch (Exception stuck) when (stuck is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"{temporary} stays: {stuck.Message}");
            }
            return false;
        }

        static void Delete(string folder)
        {
            if (Directory.Exists(folder))
                Directory.Delete(folder, recursive: true);
        }
    }

    private void LoadExperiments()
    {
        string? text;
        var path = Path.Combine(_directoryPath, ExperimentsFilename);
        lock (_directorySyncRoot)
            text = File.Exists(path) ? Utils.ReadAllTextSafe(path) ?? "" : null;
        if (text == null)
            return;
        if (JsonHelper.ParseToJsonTree(text) is not JsonArray experiments)
        {
            Log.Error("LocalizationModifier: error parsing json file");
            return;
        }

        var all = new Dictionary<string, Dictionary<string, string>>(StringComparer.Ordinal);
        foreach (var experiment in experiments.Select(LocalizationExperiment.FromJson).OfType<LocalizationExperiment>())
            foreach (var (table, keys) in experiment.ChooseVariant().TagReplaceMapping)
            {
                if (!all.TryGetValue(table, out var known))
                    all[table] = known = new(StringComparer.Ordinal);
                foreach (var (key, replacement) in keys)
                    known[key] = replacement;
            }
        _tagMapping = all;
        OnMappingUpdated?.Invoke();
    }

    private static void Report(string line, Exception e)
    {
        Log.Error(line, e);
        CrashReporterHelper.LogException(e);
    }
}
