namespace Ostrel.Initializer;

/// <summary>Settles the program's folders before anything asks for them.</summary>
public sealed class PathsInitializer
{
    public PathsInitializer() => Paths.InitEngineApplicationPaths();
}
