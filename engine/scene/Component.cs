using System.Collections;

namespace Ostrel;

/// <summary>One concern of a scene object, driven by hooks. A hook that a class doesn't override is never called.</summary>
public abstract class Component
{
    public SceneObject SceneObject { get; internal set; } = null!;
    public bool Enabled { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>Enabled, and active in the hierarchy.</summary>
    public bool IsRunning => throw new NotImplementedException();

    /// <summary>Starts a routine; its first step runs inside the call.</summary>
    public Routine Run(IEnumerator steps) => throw new NotImplementedException();
    public void Stop(Routine? routine) => throw new NotImplementedException();
    public void Destroy() => throw new NotImplementedException();

    protected internal virtual void OnCreate() { }
    protected internal virtual void OnEnable() { }
    protected internal virtual void OnStart() { }
    protected internal virtual void OnUpdate() { }
    protected internal virtual void OnLateUpdate() { }
    protected internal virtual void OnDisable() { }
    protected internal virtual void OnDestroy() { }
    protected internal virtual void OnPause(bool paused) { }
    protected internal virtual void OnQuit() { }
    protected internal virtual void OnChildrenChanged() { }
    protected internal virtual void OnBeforeCull(Camera own) { }
    protected internal virtual void OnBeforeDraw(Camera camera) { }
    protected internal virtual void OnDrawn(Camera camera) { }
    protected internal virtual void OnImage(Texture source, RenderTarget? target) { }
}
