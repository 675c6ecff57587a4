using System.Diagnostics.CodeAnalysis;

namespace Ostrel;

/// <summary>False for null and for the destroyed: a destroyed component is still an object of the language.</summary>
public static class Alive
{
    public static bool IsAlive([NotNullWhen(true)] this SceneObject? sceneObject) => throw new NotImplementedException();
    public static bool IsAlive([NotNullWhen(true)] this Component? component) => throw new NotImplementedException();
}
