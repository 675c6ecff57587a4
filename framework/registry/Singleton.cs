namespace Ostrel;

/// <summary>A component of which the program has one. It is found in the loaded scenes or made when first asked for, survives scene changes, and is
/// never made again after its end.</summary>
/// <remarks>The first <see cref="Instance"/> belongs to the main thread; afterwards any thread may ask.</remarks>
public abstract class Singleton<T> : Component, ISingleton where T : Singleton<T>, new()
{
    private static readonly Lock _instanceGate = new();
    private static T? _instance;
    private static bool _isDestroyed;

    static Singleton() => Engine.OnReset(() =>
    {
        lock (_instanceGate)
            (_instance, _isDestroyed) = (null, false);
    });

    /// <summary>The one component; null after its end.</summary>
    public static T? Instance
    {
        get
        {
            lock (_instanceGate)
            {
                if (_isDestroyed)
                {
                    Log.Info($"[Singleton] Instance '{typeof(T).FullName}' already destroyed on application quit. Won't create again - returning null.");
                    return null;
                }
                return _instance.IsAlive() ? _instance : _instance = FindOrCreate();
            }
        }
    }

    /// <summary>Never makes one.</summary>
    public static bool HasInstance
    {
        get { lock (_instanceGate) return !_isDestroyed && _instance.IsAlive(); }
    }

    public static bool IsDestroyed
    {
        get { lock (_instanceGate) return _isDestroyed; }
    }

    protected override void OnDestroy()
    {
        lock (_instanceGate)
            _isDestroyed = true;
    }

    private static T FindOrCreate()
    {
        var loaded = new List<T>();
        SceneObject.FindAll(loaded);
        if (loaded.Count == 0)
        {
            var home = new SceneObject("(singleton) " + typeof(T).FullName) { SurvivesScenes = true };
            // What its first hook does may ask for the instance already.
            return home.Add<T>(made => _instance = made);
        }
        if (loaded.Count > 1)
            Log.Error("[Singleton] More than one component of this type is loaded; the first is used.");
        else
            Log.Info("[Singleton] Using instance already created: " + loaded[0].SceneObject.Path[1..] + "/");
        return loaded[0];
    }
}
