namespace Ostrel;

/// <summary>
/// Marks a static function that builds a scene, or its share of one: <c>static IEnumerator Sky(Scene scene)</c>. It yields between its big steps.
/// </summary>
/// <param name="name">Loads it.</param>
/// <param name="about">What one sees there, in a few words. One builder of a scene is enough to say it.</param>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class SceneAttribute(string name, string about = "") : Attribute
{
    public string Name { get; } = name;
    public string About { get; } = about;
}
