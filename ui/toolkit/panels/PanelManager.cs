/*
 * Registering stores only a path; the first request that may load creates the panel under
 * ParentTransform, styles it, leaves it inactive and enters it in both collections. From then on
 * the panel runs through its own states, and handlers here pass its four events on, so a listener
 * needs one subscription for the whole set. Openings and closings are logged as they begin. A path
 * must be registered before its panel is requested, and ParentTransform is read only at creation:
 * a later change doesn't move existing panels.
 */
namespace Ostrel;

/// <summary>Owns the panels of a screen that is a plain set of them: one of each class, made from its template when it is first wanted.</summary>
public partial class PanelManager : Component
{
    private const string Templates = "Templates/Interface/";

    private readonly Dictionary<Type, string> _panelsPaths = [];
    /// <summary>
    /// Keyed by the exact class asked for, so a request for a base class doesn't find a subclass.
    /// _panelList holds the same panels, and the two must change together.
    /// </summary>
    private readonly Dictionary<Type, Panel> _panels = [];
    private readonly List<Panel> _panelList = [];

    public event Action<Panel>? OnPanelLoaded;
    public event Action<Panel>? OnPanelWillOpen;
    public event Action<Panel>? OnPanelDidOpen;
    public event Action<Panel>? OnPanelWillClose;
    public event Action<Panel>? OnPanelDidClose;

    /// <summary>For panels that tell how far they have come.</summary>
    public event Action<PanelManager, float, Panel>? OpenCloseProgressChanged;

    /// <summary>Under it stand the panels.</summary>
    public SceneObject? ParentTransform { get; set; }

    /// <summary>Those that were made, in that order.</summary>
    public IReadOnlyCollection<Panel> Panels => _panelList;

    /// <param name="path">Of its template, below "Templates/Interface/".</param>
    public void RegisterPanel<T>(string path) where T : Panel => _panelsPaths.Add(typeof(T), path);

    /// <param name="load">Makes it if there is none yet; else the answer is null.</param>
    public T? GetPanel<T>(bool load) where T : Panel =>
        _panels.TryGetValue(typeof(T), out var panel) ? (T)panel : load ? Load<T>() : null;

    /// <summary>
    /// Loading gives a panel or throws, so null can't arrive here.
    /// </summary>
    public void Open<T>() where T : Panel => GetPanel<T>(true)!.Open();
    public void Close<T>() where T : Panel => GetPanel<T>(true)!.Close();

    public virtual void OnOpenCloseProgressChanged(float openCloseProgress, Panel panel) =>
        OpenCloseProgressChanged?.Invoke(this, openCloseProgress, panel);

    protected override void OnCreate() => Orientation.Instance?.OrientationChanged += UpdatePanels;

    protected override void OnDestroy()
    {
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= UpdatePanels;
        // The panels aren't destroyed here, so one that outlives the manager must not keep its
        // handlers.
        foreach (var panel in _panelList)
        {
            panel.OnWillOpen -= WillOpen;
            panel.OnDidOpen -= DidOpen;
            panel.OnWillClose -= WillClose;
            panel.OnDidClose -= DidClose;
        }

        _panelList.Clear();
        _panels.Clear();
    }

    private T Load<T>() where T : Panel
    {
        if (!_panelsPaths.TryGetValue(typeof(T), out var path))
            throw new InvalidOperationException($"{typeof(T).Name} has no template: register it first");
        if (Resources.Load<Template>(Templates + path) is not { } template)
            throw new InvalidOperationException($"There is no template {Templates}{path} for {typeof(T).Name}");
        // The object is named after the last part of the path: "Menu/Search" gives "Search".
        // Without a slash LastIndexOf gives -1, and the whole path stays.
        var home = template.Create(ParentTransform, made => made.Name = path[(path.LastIndexOf('/') + 1)..]);
        if (home.Get<T>() is not { } panel)
        {
            // Nothing is registered yet, so a later request starts afresh.
            home.Destroy();
            throw new InvalidOperationException($"The template {Templates}{path} makes no {typeof(T).Name}");
        }

        _panels.Add(typeof(T), panel);
        _panelList.Add(panel);
        UIUtils.ChangeStyleRecursively(home, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        home.Active = false;
        // Raised before the manager subscribes: what listeners attach to the panel's events here
        // runs ahead of the handlers below.
        OnPanelLoaded?.Invoke(panel);
        panel.OnWillOpen += WillOpen;
        panel.OnDidOpen += DidOpen;
        panel.OnWillClose += WillClose;
        panel.OnDidClose += DidClose;
        return panel;
    }

    /// <summary>
    /// Comes again when a closing panel is turned round, so two openings can be logged without a
    /// DidClose between them.
    /// </summary>
    private void WillOpen(Panel panel)
    {
        Report("Open", panel);
        OnPanelWillOpen?.Invoke(panel);
        Analytics.LogScreen(panel.GetType().Name);
    }

    private void DidOpen(Panel panel) => OnPanelDidOpen?.Invoke(panel);

    private void WillClose(Panel panel)
    {
        Report("Close", panel);
        OnPanelWillClose?.Invoke(panel);
    }

    private void DidClose(Panel panel) => OnPanelDidClose?.Invoke(panel);

    private static void Report(string action, Panel panel) =>
        Analytics.LogEvent("Screen", action, new Dictionary<string, string?> { ["Id"] = panel.GetType().Name });
}
