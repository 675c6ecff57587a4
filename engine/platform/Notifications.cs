using System.ComponentModel;
using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Ostrel;

/// <summary>
/// Notices at their time, through the desktop while the program runs. They are kept on the disk; what falls due while it doesn't run is lost.
/// </summary>
public sealed partial class Notifications
{
    private SortedDictionary<int, Notice>? _scheduled;
    private UserFile<SortedDictionary<int, Notice>>? _store;

    // What isn't on the disk yet; null stands for a notice that is gone.
    private readonly Dictionary<int, Notice?> _unsaved = [];
    private DateTime _nextUtc;

    internal Notifications() { }

    /// <summary>The desktop shows no notices, so the program's own window is asked to.</summary>
    public event Action<Notice>? NeedsWindow;

    /// <summary>The user tapped a notice.</summary>
    public event Action<Notice>? Tapped;

    public Notice? LastTapped { get; private set; }

    public IReadOnlyCollection<Notice> Scheduled => All.Values;

    private SortedDictionary<int, Notice> All
    {
        get
        {
            if (_scheduled == null)
            {
                _store = new(Path.Combine(Folders.Persistent, "notices.json"), Decode, Encode);
                _scheduled = _store.Read() ?? [];
                foreach (var notice in _scheduled.Values.Where(notice => notice.Utc <= WallClock.Utc).ToList())
                    Remove(notice.Id);
                FindNext();
            }
            return _scheduled;
        }
    }

    /// <summary>Takes the place of an earlier one with the same id.</summary>
    public void Schedule(Notice notice)
    {
        All[notice.Id] = _unsaved[notice.Id] = notice;
        Save();
    }

    public void Cancel(int id)
    {
        if (!All.ContainsKey(id))
            return;
        Remove(id);
        Save();
    }

    public void CancelAll()
    {
        foreach (var id in All.Keys.ToList())
            Remove(id);
        Save();
    }

    /// <summary>For whoever shows a notice in the window.</summary>
    public void Tap(Notice notice)
    {
        LastTapped = notice;
        Tapped?.Invoke(notice);
    }

    internal void Update()
    {
        // What is due is looked up elsewhere: a method with a query costs memory at each call.
        if (_scheduled == null || WallClock.Utc >= _nextUtc)
            ShowDue(WallClock.Utc);
    }

    private void ShowDue(DateTime now)
    {
        var due = All.Values.Where(notice => notice.Utc <= now).OrderBy(notice => notice.Utc).ToList();
        if (due.Count == 0)
            return;
        foreach (var notice in due)
            Remove(notice.Id);
        Save();
        foreach (var notice in due)
            Show(notice);
    }

    internal void Clear()
    {
        (_scheduled, LastTapped, NeedsWindow, Tapped) = (null, null, null, null);
        _unsaved.Clear();
    }

    private async void Show(Notice notice)
    {
        var answer = Platform.IsOnDesktop ? await ShowOnDesktop(notice) : null;
        if (answer == null)
            NeedsWindow?.Invoke(notice);
        else if (answer.StartsWith("default", StringComparison.Ordinal))
            Tap(notice);
    }

    /// <summary>What the user did with it, or null if the desktop can't show it.</summary>
    private static async Task<string?> ShowOnDesktop(Notice notice)
    {
        if (!OperatingSystem.IsLinux())
            return null;
        try
        {
            // Waits until the notice is tapped or gone. The program's texts come last and are never taken for options; desktops read marks in the second one.
            var text = notice.Text.Replace("&", "&amp;").Replace("<", "&lt;");
            var start = new ProcessStartInfo("notify-send", ["--app-name=Tavoro", "--action=default=Tavoro", "--", notice.Title, text])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            };
            using var process = Process.Start(start)!;
            var answer = await process.StandardOutput.ReadToEndAsync();
            await process.WaitForExitAsync();
            return process.ExitCode == 0 ? answer : null;
        }
        catch (Win32Exception)
        {
            return null;
        }
    }

    private void Remove(int id)
    {
        _scheduled!.Remove(id);
        _unsaved[id] = null;
    }

    /// <summary>Another program may have changed other notices: only what was changed here is brought in.</summary>
    private void Save()
    {
        FindNext();
        var isSaved = _store!.Change(stored =>
        {
            stored ??= new(_scheduled!);
            foreach (var (id, notice) in _unsaved)
            {
                if (notice == null)
                    stored.Remove(id);
                else
                    stored[id] = notice;
            }

            return stored;
        });
        if (isSaved)
            _unsaved.Clear();
    }

    private static byte[] Encode(SortedDictionary<int, Notice> notices) =>
        JsonSerializer.SerializeToUtf8Bytes([.. notices.Values], Store.Default.ListNotice);

    private static SortedDictionary<int, Notice> Decode(byte[] bytes)
    {
        using var json = JsonDocument.Parse(bytes);
        var notices = new SortedDictionary<int, Notice>();
        foreach (var item in json.RootElement.EnumerateArray())
            if (Read(item) is { Title: not null, Text: not null, Data: not null } notice)
                notices[notice.Id] = notice;
        return notices;
    }

    /// <summary>Null for what is no notice.</summary>
    private static Notice? Read(JsonElement item)
    {
        try
        {
            return item.Deserialize(Store.Default.Notice);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or NotSupportedException)
        {
            return null;
        }
    }

    private void FindNext() => _nextUtc = _scheduled!.Count == 0 ? DateTime.MaxValue : _scheduled.Values.Min(notice => notice.Utc);

    [JsonSerializable(typeof(List<Notice>))]
    private sealed partial class Store : JsonSerializerContext;
}
