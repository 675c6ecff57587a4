using System.Collections;
using System.Reflection;

namespace Ostrel;

/// <summary>One function marked with <see cref="SceneAttribute"/>.</summary>
internal sealed class SceneBuilder(string scene, string about, MethodInfo method)
{
    private static SceneBuilder[]? _all;

    public string Scene => scene;
    public string About => about;

    /// <summary>Order in which the builders of one scene run.</summary>
    public string FullName { get; } = $"{method.DeclaringType!.FullName}.{method.Name}";

    public static SceneBuilder[] All => _all ??= Registered.Methods<SceneAttribute>()
        .Select(m => new SceneBuilder(m.Mark.Name, m.Mark.About, m.Method))
        .OrderBy(b => b.FullName, StringComparer.Ordinal)
        .ToArray();

    /// <summary>Nothing of the builder has run yet.</summary>
    public Routine Start(Scene into) => new(null, Steps(into), $"Scene {scene}, {FullName}");

    public IEnumerator Steps(Scene into)
    {
        yield return method.CreateDelegate<Func<Scene, IEnumerator>>()(into);
    }
}
