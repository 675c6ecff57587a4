namespace Ostrel;

/// <summary>Marks a static function that makes what a resource path names.</summary>
/// <remarks>
/// <c>static void Image(SceneObject root)</c> builds the copies of a template, <c>static Material SimpleColored()</c> returns the resource itself.
/// </remarks>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ResourceAttribute(string path) : Attribute
{
    public string Path { get; } = path;

    /// <summary>It depends on files of the user, so each start makes it anew, also where a process starts the program many times.</summary>
    public bool IsOfUser { get; init; }
}
