using System.Collections;

namespace Ostrel;

/// <summary>One concern of a scene object, driven by hooks. A hook that a class doesn't override is never called.</summary>
public abstract class Component
{
    private static long _created;
    private long _number;
    private bool _enabled = true;

    protected Component() => Kind = ComponentKind.Of(GetType());

    public SceneObject SceneObject { get; internal set; } = null!;

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (IsCreated)
                Settle();
        }
    }

    /// <summary>Enabled, and active in the hierarchy.</summary>
    public bool IsRunning => _enabled && !IsDestroyed && SceneObject.ActiveInHierarchy;

    internal ComponentKind Kind { get; }

    /// <summary>The frame lists on which it stands.</summary>
    internal Hooks Listed { get; set; }

    internal bool IsCreated { get; private set; }

    /// <summary>It has been told that it runs, and not yet that it stopped.</summary>
    internal bool IsAwake { get; private set; }

    internal bool IsStarted { get; set; }

    internal bool IsDestroyed { get; private set; }

    /// <summary>How many routines go on for it.</summary>
    internal int RoutineCount { get; set; }

    /// <summary>Starts a routine; its first step runs inside the call. On a component that doesn't run it ends before that.</summary>
    public Routine Run(IEnumerator steps) => Routines.Start(this, steps);

    public void Stop(Routine? routine)
    {
        if (routine != null)
            Routines.Stop(routine);
    }

    public void Destroy()
    {
        if (IsDestroyed)
            return;
        End();
        SceneObject.Forget(this);
    }

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }
    protected virtual void OnPause(bool paused) { }
    protected virtual void OnQuit() { }
    protected virtual void OnChildrenChanged() { }
    protected virtual void OnBeforeCull(Camera own) { }
    protected virtual void OnBeforeDraw(Camera camera) { }
    protected virtual void OnDrawn(Camera camera) { }
    protected virtual void OnImage(Texture source, RenderTarget? target) { }

    /// <summary>For parts of the engine that keep lists of what runs: comes before <see cref="OnEnable"/> and before <see cref="OnDisable"/>.</summary>
    internal virtual void RunningChanged(bool isRunning) { }

    /// <summary>For parts of the engine that sort by layer.</summary>
    internal virtual void LayerChanged() { }

    /// <summary>For what owns something that it may have made asleep: comes before <see cref="OnDestroy"/>, and also when it never came alive.</summary>
    protected internal virtual void Ended() { }

    internal static int ByOrder(Component a, Component b)
    {
        var byClass = a.Kind.Order.CompareTo(b.Kind.Order);
        return byClass != 0 ? byClass : a._number.CompareTo(b._number);
    }

    internal void Create()
    {
        if (IsCreated || IsDestroyed || !SceneObject.ActiveInHierarchy)
            return;
        IsCreated = true;
        _number = ++_created;
        try
        {
            OnCreate();
        }
        catch (Exception e)
        {
            Engine.Report(this, e);
        }
    }

    /// <summary>Tells the component whether it runs, if that is news.</summary>
    internal void Settle()
    {
        var isRunning = IsRunning;
        if (isRunning == IsAwake || !IsCreated)
            return;
        IsAwake = isRunning;
        try
        {
            RunningChanged(isRunning);
            if (isRunning)
            {
                FrameHooks.Add(this);
                OnEnable();
            }
            else
            {
                FrameHooks.Remove(this);
                if (RoutineCount > 0)
                    Routines.StopAll(this);
                OnDisable();
            }
        }
        catch (Exception e)
        {
            Engine.Report(this, e);
        }
    }

    /// <summary>The last two hooks. Afterwards the component isn't alive.</summary>
    internal void End()
    {
        if (IsDestroyed)
            return;
        _enabled = false;
        Settle();
        IsDestroyed = true;
        Ended();
        if (!IsCreated)
            return;
        try
        {
            OnDestroy();
        }
        catch (Exception e)
        {
            Engine.Report(this, e);
        }
    }

    /// <summary>Calls a hook of the frame; what it throws is reported. Check <see cref="ComponentKind.Hooks"/> first.</summary>
    internal void Call(Hooks hook, Camera? camera = null, bool paused = false)
    {
        try
        {
            switch (hook)
            {
                case Hooks.Start:
                    OnStart();
                    break;
                case Hooks.Update:
                    OnUpdate();
                    break;
                case Hooks.LateUpdate:
                    OnLateUpdate();
                    break;
                case Hooks.Pause:
                    OnPause(paused);
                    break;
                case Hooks.Quit:
                    OnQuit();
                    break;
                case Hooks.ChildrenChanged:
                    OnChildrenChanged();
                    break;
                case Hooks.BeforeCull:
                    OnBeforeCull(camera!);
                    break;
                case Hooks.BeforeDraw:
                    OnBeforeDraw(camera!);
                    break;
                case Hooks.Drawn:
                    OnDrawn(camera!);
                    break;
                default:
                    throw new ArgumentOutOfRangeException(nameof(hook));
            }
        }
        catch (Exception e)
        {
            Engine.Report(this, e);
        }
    }

    /// <summary>Calls the image pass; what it throws is reported.</summary>
    internal void CallImage(Texture source, RenderTarget? target)
    {
        try
        {
            OnImage(source, target);
        }
        catch (Exception e)
        {
            Engine.Report(this, e);
        }
    }
}
