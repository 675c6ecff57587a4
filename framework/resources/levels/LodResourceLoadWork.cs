namespace Ostrel;

/// <summary>A load under way.</summary>
/// <remarks>
/// Whoever starts a load looks at <see cref="IsCompleted"/> right after the call: when it is set, the result is here and the callback is never called.
/// Otherwise the callback is called once, on a later frame, unless the work is called off.
/// </remarks>
public sealed class LodResourceLoadWork<T> : ICancelable where T : class
{
    private List<ICancelable>? _dependencies;

    /// <summary>What was loaded; null after a failure. It belongs to who started the load.</summary>
    public T? LoadedResource { get; private set; }

    public bool IsCompleted { get; private set; }

    public bool IsCanceled { get; private set; }

    public void Cancel()
    {
        if (IsCanceled)
            return;
        IsCanceled = true;
        var dependencies = _dependencies;
        _dependencies = null;
        foreach (var dependency in dependencies ?? [])
            dependency.Cancel();
    }

    /// <summary>Takes a result that is here right after the call, where nobody will call the work off.</summary>
    public void TakeIfCompleted(Action<T?> take)
    {
        if (IsCompleted)
            take(LoadedResource);
    }

    internal void Complete(T? resource)
    {
        (LoadedResource, IsCompleted) = (resource, true);
        _dependencies = null;
    }

    /// <summary>What is called off with this work.</summary>
    internal void AddDependency(ICancelable? dependency)
    {
        if (dependency != null && !IsCompleted && !IsCanceled)
            (_dependencies ??= []).Add(dependency);
    }
}
