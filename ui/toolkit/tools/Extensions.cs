namespace Ostrel;

/// <summary>Raises an event that may have no subscribers.</summary>
public static class Extensions
{
    public static void Raise(this Action? handlers) => handlers?.Invoke();
    public static void Raise<T>(this Action<T>? handlers, T param) => handlers?.Invoke(param);
    public static void Raise<T1, T2>(this Action<T1, T2>? handlers, T1 param1, T2 param2) => handlers?.Invoke(param1, param2);
}
