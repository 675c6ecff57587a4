using System.Reflection;

namespace Ostrel;

/// <summary>What the engine knows of a component class: its place in the frame and the hooks that it overrides.</summary>
internal sealed class ComponentKind
{
    private static readonly Dictionary<Type, ComponentKind> _known = [];

    private ComponentKind(Type type)
    {
        Order = type.GetCustomAttribute<OrderAttribute>()?.Order ?? 0;
        foreach (var hook in Enum.GetValues<Hooks>())
        {
            if (hook != Hooks.None && Overrides(type, hook))
                Hooks |= hook;
        }
    }

    public int Order { get; }

    public Hooks Hooks { get; }

    public static ComponentKind Of(Type type)
    {
        if (!_known.TryGetValue(type, out var kind))
        {
            kind = new ComponentKind(type);
            _known.Add(type, kind);
        }

        return kind;
    }

    /// <summary>A hook is called like its flag: "OnUpdate".</summary>
    private static bool Overrides(Type type, Hooks hook)
    {
        Type[] parameters = hook switch
        {
            Hooks.Pause => [typeof(bool)],
            Hooks.BeforeCull or Hooks.BeforeDraw or Hooks.Drawn => [typeof(Camera)],
            Hooks.Image => [typeof(Texture), typeof(RenderTarget)],
            _ => [],
        };
        var method = type.GetMethod($"On{hook}", BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, parameters);
        return method!.DeclaringType != typeof(Component);
    }
}
