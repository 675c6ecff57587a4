using System.Collections;

namespace Ostrel;

/// <summary>
/// Marks a static function that builds a scene, or its share of one: <c>static IEnumerator Sky(Scene scene)</c>. It yields between its big steps.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class SceneAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
