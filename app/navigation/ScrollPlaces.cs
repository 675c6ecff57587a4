using System.Runtime.CompilerServices;

namespace Ostrel.NoctovaPro;

/// <summary>Remembers how far the lists of a covered screen were scrolled, and leads them there when it comes back.</summary>
/// <remarks>Some lists get their rows later than the screen stands: they are led until the user takes over.</remarks>
internal sealed class ScrollPlaces
{
    private const float Near = 1;

    // A new panel puts its parts into their columns once it is laid out. Only then are its lists where they were.
    private const int FramesForLayout = 10;

    private readonly ConditionalWeakTable<IPanelState, Dictionary<string, double>> _places = [];
    private readonly List<ListControl> _lists = [];
    private readonly List<(ListControl List, double Place)> _due = [];
    private (INavigationPanel Panel, Dictionary<string, double> Places)? _missing;
    private int _lastLook;
    private (int, int) _window;
    private double _end;

    /// <summary>Before another screen takes its place.</summary>
    public void Keep(INavigationPanel? panel, IPanelState state)
    {
        Forget();
        if (panel == null)
            return;
        var places = new Dictionary<string, double>();
        foreach (var (path, list) in ListsOf(panel))
            if (list.CanScrollContent)
                places.TryAdd(path, list.ScrollPosition);
        _places.AddOrUpdate(state, places);
    }

    /// <summary>After the screen has its state again.</summary>
    /// <param name="seconds">For so long at most.</param>
    public void Restore(INavigationPanel? panel, IPanelState state, float seconds)
    {
        Forget();
        if (panel == null || !_places.TryGetValue(state, out var places))
            return;
        (_missing, _lastLook, _end, _window) = ((panel, places), Clock.Frame + FramesForLayout, Clock.Game + seconds, (Screen.Width, Screen.Height));
        Look();
        Lead();
    }

    /// <summary>Every frame.</summary>
    public void Update()
    {
        if (_due.Count == 0 && _missing == null)
            return;
        // In a window of another shape the same points are another line.
        if (Clock.Game > _end || _window != (Screen.Width, Screen.Height) || Input.Button(0) || Input.Touches.Count > 0 || Input.Wheel != 0 || Input.AnyDown)
        {
            Forget();
            return;
        }

        Look();
        Lead();
    }

    private void Forget()
    {
        _due.Clear();
        _missing = null;
    }

    private void Look()
    {
        if (_missing is not var (panel, places))
            return;
        if (places.Count > 0 && panel.RootControl.IsAlive())
            foreach (var (path, list) in ListsOf(panel))
                if (places.Remove(path, out var place))
                    _due.Add((list, place));
        if (places.Count == 0 || Clock.Frame >= _lastLook)
            _missing = null;
    }

    private void Lead()
    {
        foreach (var (list, place) in _due)
            if (list.IsAlive() && Math.Abs(list.ScrollPosition - list.ClampPos(place)) > Near)
                list.ScrollToPos(place, animated: false, discrete: false);
    }

    private IEnumerable<(string Path, ListControl List)> ListsOf(INavigationPanel panel)
    {
        var root = panel.RootControl.SceneObject;
        root.All(_lists);
        foreach (var list in _lists)
            yield return (list.SceneObject.Path[root.Path.Length..], list);

        // With them a panel that has ended would stay, with all its rows and pictures.
        _lists.Clear();
    }
}
