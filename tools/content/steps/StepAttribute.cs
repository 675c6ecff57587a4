using System.Runtime.CompilerServices;

namespace Ostrel.Content;

/// <summary>Marks a <c>static void Fonts(StepFiles files)</c> that makes a part of the built content.</summary>
/// <remarks>
/// It runs after the steps that write what it reads, and again when something it depends on has changed: what it reads, its packages, the file it is
/// written in, and the folder of that file if it is one below tools/content. Steps run side by side.
/// </remarks>
[AttributeUsage(AttributeTargets.Method)]
public sealed class StepAttribute(string name, [CallerFilePath] string sourceFile = "") : Attribute
{
    public string Name { get; } = name;

    /// <summary>Files or folders of the content, shipped or built: "tables/stars.tsv", "catalogs".</summary>
    public string[] Reads { get; init; } = [];

    /// <summary>Files or folders of the built content. Several steps may write into one folder.</summary>
    public string[] Writes { get; init; } = [];

    /// <summary>Names from tools/content/package.json.</summary>
    public string[] Packages { get; init; } = [];

    /// <summary>Further sources on which the result depends, from the top of the repository: "astronomy", "engine/drawing/Mesh.cs".</summary>
    public string[] Code { get; init; } = [];

    /// <summary>The result depends on the current year.</summary>
    public bool EachYear { get; init; }

    internal string SourceFile { get; } = sourceFile;
}
