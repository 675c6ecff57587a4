namespace Ostrel;

/// <summary>A value that rows show, and change if it has a setter.</summary>
public sealed class MenuParameter<T>(Func<T> getter, Action<T>? setter = null)
{
    public Func<T> Getter { get; set; } = getter;
    public Action<T>? Setter { get; set; } = setter;
}
