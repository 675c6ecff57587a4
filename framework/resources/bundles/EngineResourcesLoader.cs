using System.Collections;

namespace Ostrel;

/// <summary>Gives out the program's built-in resources by name, and releases each when its last holder has given it back.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public static class EngineResourcesLoader
{
    private static IdentifiedRefCounting<string, object> _resources = new();

    static EngineResourcesLoader() => Engine.OnReset(() => _resources = new());

    public static T? Load<T>(string name) where T : class => Count(name, Held<T>(name) ?? Resources.Load<T>(name));

    /// <summary>Answers on a later frame.</summary>
    public static void LoadAsync<T>(string name, Action<T?>? complete) where T : class
    {
        // What is there is counted now: its last holder might let go before the answer arrives.
        if (Held<T>(name) is { } held)
        {
            Count(name, held);
            Dispatcher.Add(() => complete?.Invoke(held));
        }
        else
        {
            Dispatcher.Add(LoadRoutine(name, complete));
        }
    }

    /// <summary>Gives back what one request has got. Templates stay loaded.</summary>
    public static void Unload(object? resource)
    {
        if (_resources.DecrementRefCount(resource) == 0 && resource is not Template)
            Resources.Release(resource);
    }

    private static IEnumerator LoadRoutine<T>(string name, Action<T?>? complete) where T : class
    {
        var loading = Resources.LoadAsync<T>(name);
        yield return loading;

        // Another holder may have released it since the loading ended.
        complete?.Invoke(Count(name, Held<T>(name) ?? Resources.Load<T>(name)));
    }

    private static T? Held<T>(string name) where T : class => _resources.GetCachedObj(Id<T>(name)) as T;

    private static T? Count<T>(string name, T? resource) where T : class
    {
        if (resource != null)
            _resources.IncrementRefCount(Id<T>(name), resource);
        else
            Log.Error($"EngineResourcesLoader.Load: the resource \"{name}\" is not loaded");
        return resource;
    }

    /// <summary>One name may stand for a picture and a mesh.</summary>
    private static string Id<T>(string name) => $"{name}:{typeof(T).Name}";
}
