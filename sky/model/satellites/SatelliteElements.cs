using System.Globalization;
using Ostrel.Astronomy.Satellites;
using Ostrel.Network;
using Ostrel.Service;

namespace Ostrel.Sky;

/// <summary>
/// Elements from plain lists, for orbits age within weeks: one that the user may put into the profile by hand, which is never written to, and a public one.
/// That is fetched once a day at most, and not before somebody has looked for a satellite. Of two elements for one satellite the newer ones count.
/// </summary>
public sealed class SatelliteElements
{
    private const string FileName = "satellites.tle", AddressEntry = "satelliteElements";
    private const string WantedKey = "SatelliteElements.Wanted", AnsweredKey = "SatelliteElements.Asked";

    // Most satellites in such a list are there because they are bright.
    private const float UsualMagnitude = 4;

    // Such a list may have ten thousand, which would stop the sky for a moment.
    private const int TakenInAFrame = 100;

    private readonly SatelliteLoader _loader;
    private readonly Action<IReadOnlyList<Satellite>> _changed;
    private readonly BackgroundWorkQueue _reader = new();
    private int _readings;

    // Since the last hour or start: whoever doesn't answer isn't asked at each click.
    private bool _isAsked;

    /// <param name="loader">Takes them in.</param>
    /// <param name="changed">Told after each reading which satellites the list has.</param>
    public SatelliteElements(SatelliteLoader loader, Action<IReadOnlyList<Satellite>> changed)
    {
        (_loader, _changed) = (loader, changed);
        if (ServiceInitializer.Instance<IUpdateManager>() is not { } updates)
            return;
        updates.HourPassed += Update;
        updates.NetworkAvailable += AskIfWanted;
    }

    private static string OwnPath => Path.Combine(Folders.PersistentOfUser, FileName);
    private static string FetchedPath => Path.Combine(Paths.PersistentDataPath, "satellites.fetched.tle");

    // What comes is looked at before it takes the place of what was fetched before.
    private static string DownloadPath => Path.Combine(Paths.PersistentDataPath, "satellites.download");

    /// <summary>At each start and each hour: reads the lists that lie in the profile, and asks for a newer one if it is wanted and due.</summary>
    public void Update()
    {
        _isAsked = false;
        Read();
        AskIfWanted();
    }

    /// <summary>From now on the list is kept up to date.</summary>
    public void Want()
    {
        if (PreferencesEx.GetInt(WantedKey) == 0)
            PreferencesEx.SetInt(WantedKey, 1);
        Ask();
    }

    private void Read()
    {
        string[] paths = [.. new[] { OwnPath, FetchedPath }.Where(File.Exists)];
        var reading = ++_readings;
        if (paths.Length == 0)
            return;
        _reader.EnqueueWork(() =>
        {
            var sets = paths.SelectMany(ReadList).GroupBy(static set => set.Elements.CatalogueNumber)
                .Select(static sets => sets.MaxBy(static set => set.Elements.EpochJdUtc)).ToList();
            Dispatcher.Add(() => TakeIn(sets, [], 0, reading));
        });
    }

    private static IReadOnlyList<ElementList.Entry> ReadList(string path)
    {
        if (Utils.ReadAllTextSafe(path) is not { } text)
            return [];
        var sets = ElementList.Parse(text, out var faulty);
        if (faulty > 0)
            Log.Warning($"{path}: {faulty} of {faulty + sets.Count} element sets can't be used");
        return sets;
    }

    /// <summary>Some of them in each frame, unless a later reading has begun.</summary>
    private void TakeIn(IReadOnlyList<ElementList.Entry> sets, List<Satellite> taken, int from, int reading)
    {
        if (reading != _readings)
            return;
        var end = Math.Min(from + TakenInAFrame, sets.Count);
        for (var i = from; i < end; i++)
            if (Make(sets[i]) is { } satellite && _loader.MergeSatellite(satellite) is Satellite merged)
                taken.Add(merged);
        if (end < sets.Count)
            Dispatcher.Add(() => TakeIn(sets, taken, end, reading));
        else
            _changed(taken);
    }

    private void AskIfWanted()
    {
        if (PreferencesEx.GetInt(WantedKey) != 0)
            Ask();
    }

    private void Ask()
    {
        // Without a network nobody is asked, and the day's one question is left for later.
        if (Edition.Text(AddressEntry) is not { Length: > 0 } address || !InternetChecker.InternetAvailable)
            return;

        // After a refusal too: such lists are free for those who don't ask often. A clock that was set back doesn't stop it.
        var (now, last) = (WallClock.Utc, PreferencesEx.GetString(AnsweredKey));
        if (_isAsked || (DateTime.TryParse(last, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var answered)
            && Math.Abs((now - answered).TotalDays) < 1))
            return;
        _isAsked = true;
        DownloadFile.LoadWithEtag(address, DownloadPath, status =>
        {
            var isAnswer = status == DownloadFile.DownloadStatus.Complete
                ? Keep() : status is DownloadFile.DownloadStatus.NotModified or DownloadFile.DownloadStatus.LoadingError;
            if (isAnswer)
                PreferencesEx.SetString(AnsweredKey, now.ToString("O", CultureInfo.InvariantCulture));
            else
                Log.Warning($"{address} brought no elements of satellites ({status}). It is asked again within an hour, and at the next start");
        });
    }

    /// <summary>False when what came is no list, as from a network that asks for a password first, or can't be kept.</summary>
    private bool Keep()
    {
        if (Utils.ReadAllTextSafe(DownloadPath) is not { } text || ElementList.Parse(text, out _).Count == 0)
            return false;
        try
        {
            AtomicFile.Write(FetchedPath, System.Text.Encoding.UTF8.GetBytes(text));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{FetchedPath} can't be written: {e.Message}");
            return false;
        }
        Read();
        return true;
    }

    /// <summary>The list knows orbits only: all else of a satellite that the sky has already stays.</summary>
    private Satellite? Make(ElementList.Entry set)
    {
        if (_loader.ParentObject is not { } earth
            || !int.TryParse(set.Elements.CatalogueNumber, NumberStyles.None, CultureInfo.InvariantCulture, out var number))
            return null;
        var known = _loader.Satellites?.GetValueOrDefault(number) as Satellite;
        return new(number, known?.NoradId ?? number, known?.Name ?? set.Name, known?.CosparId, earth, set.Elements, set.Line1, set.Line2, null, null)
        {
            StdMagnitude = known?.StdMagnitude ?? UsualMagnitude,
            ModelId = known?.ModelId,
            SatelliteGroupIds = known?.SatelliteGroupIds,
        };
    }
}
