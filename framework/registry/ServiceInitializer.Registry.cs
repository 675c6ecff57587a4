using System.Runtime.CompilerServices;

namespace Ostrel;

public sealed partial class ServiceInitializer
{
    private static readonly Lock _gate = new();

    // Never changed once it can be seen, so that any thread may look up without a lock. It is written a few hundred times in a run.
    private static volatile OrderedDictionary<Type, object> _classInstances = [];

    static ServiceInitializer() => Engine.OnReset(ClearAll);

    /// <summary>The object that serves each type, in the order of registration.</summary>
    public static IReadOnlyDictionary<Type, object> ClassInstances => _classInstances;

    /// <summary>The service that is a <typeparamref name="T"/>, or null. Any thread.</summary>
    /// <remarks>A type stays bound to the first object found for it until that object is unregistered.</remarks>
    public static T? Instance<T>() where T : class
    {
        if (_classInstances.TryGetValue(typeof(T), out var held) && held is T service)
            return service;
        lock (_gate)
        {
            foreach (var candidate in _classInstances.Values)
            {
                if (candidate is not T found)
                    continue;
                Register(typeof(T), found);
                return found;
            }
        }
        return null;
    }

    /// <summary>The service that is a <typeparamref name="T"/>, which must be there. Any thread.</summary>
    /// <param name="asker">Filled in by the compiler: the file that asks, which has the name of its class.</param>
    /// <exception cref="InvalidOperationException">It isn't there, mostly since it is built later than who asks for it.</exception>
    public static T Require<T>([CallerFilePath] string asker = "") where T : class =>
        Instance<T>()
            ?? throw new InvalidOperationException($"{Path.GetFileNameWithoutExtension(asker)} needs the service {typeof(T).Name}, which isn't there (yet)");

    /// <summary>Makes the object the service of type T, unless there is one.</summary>
    public static void RegisterInstance<T>(T instance) where T : class
    {
        ArgumentNullException.ThrowIfNull(instance);
        lock (_gate)
        {
            if (!_classInstances.TryGetValue(typeof(T), out var held) || held is not T)
                Register(typeof(T), instance);
        }
    }

    /// <summary>Removes the object under every type that it serves.</summary>
    public static void UnregisterInstance<T>(T instance) where T : class
    {
        lock (_gate)
        {
            var rest = new OrderedDictionary<Type, object>();
            foreach (var (type, held) in _classInstances)
                if (!ReferenceEquals(held, instance))
                    rest.Add(type, held);
            _classInstances = rest;
        }
    }

    /// <summary>Forgets all services and templates, and destroys none.</summary>
    public static void ClearAll()
    {
        lock (_gate)
            _classInstances = [];
        _instantiatedTemplates.Clear();
        _templateComponents.Clear();
    }

    private static void Register(Type type, object service)
    {
        lock (_gate)
            _classInstances = new OrderedDictionary<Type, object>(_classInstances) { [type] = service };
    }
}
