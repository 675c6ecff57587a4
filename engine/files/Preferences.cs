namespace Ostrel;

/// <summary>The user's settings: small values by key, saved a second after a change, and at exit.</summary>
/// <remarks>Usable from any thread. A value keeps its type: asking for another one gives null, as for a missing key.</remarks>
public static class Preferences
{
    private const double DelaySeconds = 1;
    private static readonly Lock _lock = new();
    private static readonly Dictionary<string, Container> _named = [];
    private static Container? _own;
    private static int _triedChanges;
    private static double _unsavedSince;

    private static Container Own
    {
        get
        {
            lock (_lock)
                return _own ??= new Container(Path.Combine(Folders.Persistent, "preferences.json"), writesAtOnce: false);
        }
    }

    public static bool Has(string key) => Own.Has(key);
    public static int? Int(string key) => Own.Int(key);
    public static float? Float(string key) => Own.Float(key);
    public static string? String(string key) => Own.String(key);
    public static void Set(string key, int value) => Own.Set(key, value);
    public static void Set(string key, float value) => Own.Set(key, value);
    public static void Set(string key, string value) => Own.Set(key, value);
    public static void Delete(string key) => Own.Delete(key);
    public static void DeleteAll() => Own.DeleteAll();
    public static void Save() => Own.Save();

    /// <summary>The same on a worker.</summary>
    public static void SaveBeside() => Task.Run(Own.Save);

    /// <summary>Values for another process: each change is written at once, each reading sees what the other wrote.</summary>
    public static Container Named(string name)
    {
        lock (_lock)
        {
            if (!_named.TryGetValue(name, out var container))
                _named[name] = container = new Container(Path.Combine(Folders.Persistent, $"preferences.{Uri.EscapeDataString(name)}.json"),
                    writesAtOnce: true);
            return container;
        }
    }

    /// <summary>Once a frame: saves on a worker what is a second old, also while a slider goes on changing it.</summary>
    internal static void Update()
    {
        if (_own is not { } own)
            return;
        var (count, saved) = own.Changes;
        if (saved || count == _triedChanges)
            _unsavedSince = Clock.Real;
        else if (Clock.Real - _unsavedSince >= DelaySeconds)
        {
            (_triedChanges, _unsavedSince) = (count, Clock.Real);
            Task.Run(own.Save);
        }
    }

    /// <summary>Saves, and reads anew at the next use.</summary>
    internal static void Forget()
    {
        lock (_lock)
        {
            _own?.Save();
            _own = null;
            _named.Clear();
            _triedChanges = 0;
        }
    }
}
