namespace Ostrel;

/// <summary>Calls the hooks that belong to the frame, smallest <see cref="OrderAttribute"/> first, then by order of creation.</summary>
internal static class FrameHooks
{
    private static readonly HookList _updating = new(Hooks.Update);
    private static readonly HookList _lateUpdating = new(Hooks.LateUpdate);
    private static readonly HookList _drawing = new(Hooks.Drawn);
    private static List<Component> _toStart = [];
    private static List<Component> _starting = [];

    static FrameHooks() => Engine.OnReset(() =>
    {
        _updating.Clear();
        _lateUpdating.Clear();
        _drawing.Clear();
        _toStart.Clear();
    });

    public static void Add(Component component)
    {
        if (!component.IsStarted)
            _toStart.Add(component);
        var hooks = component.Kind.Hooks;
        if ((hooks & Hooks.Update) != 0)
            _updating.Add(component);
        if ((hooks & Hooks.LateUpdate) != 0)
            _lateUpdating.Add(component);
        if ((hooks & Hooks.Drawn) != 0)
            _drawing.Add(component);
    }

    public static void Remove(Component component)
    {
        if ((component.Listed & Hooks.Update) != 0)
            _updating.MarkStopped();
        if ((component.Listed & Hooks.LateUpdate) != 0)
            _lateUpdating.MarkStopped();
        if ((component.Listed & Hooks.Drawn) != 0)
            _drawing.MarkStopped();
    }

    /// <summary>Starts who runs and hasn't been started, also those that come alive meanwhile.</summary>
    public static void Start()
    {
        while (_toStart.Count > 0)
        {
            (_toStart, _starting) = (_starting, _toStart);
            _starting.Sort(Component.ByOrder);
            foreach (var component in _starting)
            {
                if (!component.IsAwake || component.IsStarted)
                    continue;
                component.IsStarted = true;
                if ((component.Kind.Hooks & Hooks.Start) != 0)
                    component.Call(Hooks.Start);
            }

            _starting.Clear();
        }
    }

    public static void Update() => Walk(_updating, Hooks.Update);

    public static void LateUpdate() => Walk(_lateUpdating, Hooks.LateUpdate);

    /// <summary>A camera has drawn its objects and its target is still bound. Cameras may be rendered inside these hooks.</summary>
    public static void Drawn(Camera camera) => Walk(_drawing, Hooks.Drawn, camera);

    /// <summary>Calls a rare hook, <see cref="Hooks.Pause"/> or <see cref="Hooks.Quit"/>, on every running component that has it.</summary>
    public static void Tell(Hooks hook, bool paused = false)
    {
        var listeners = new List<Component>();
        SceneObject.FindAll(listeners);
        listeners.RemoveAll(c => (c.Kind.Hooks & hook) == 0);
        listeners.Sort(Component.ByOrder);
        foreach (var component in listeners)
        {
            if (component.IsAwake)
                component.Call(hook, paused: paused);
        }
    }

    private static void Walk(HookList list, Hooks hook, Camera? camera = null)
    {
        foreach (var component in list.BeginWalk())
        {
            if (component.IsAwake && component.IsStarted)
                component.Call(hook, camera);
        }

        list.EndWalk();
    }
}
