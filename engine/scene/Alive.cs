using System.Diagnostics.CodeAnalysis;

namespace Ostrel;

/// <summary>False for null and for the destroyed: a destroyed component is still an object of the language.</summary>
public static class Alive
{
    public static bool IsAlive([NotNullWhen(true)] this SceneObject? sceneObject) => sceneObject is { IsDestroyed: false };
    public static bool IsAlive([NotNullWhen(true)] this Component? component) => component is { IsDestroyed: false };
}
