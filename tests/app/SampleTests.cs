/*
 * Takes the C# blocks out of two guides, writes each as a source file into a temporary folder and
 * has the compiler of the installed SDK build them into one library. The compiler runs as a
 * process of its own; its exit code decides the test and its output is the failure message. The
 * references are the assemblies of the running test and the release build of the content tool,
 * which must exist beforehand.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What newcomers copy.</summary>
public sealed partial class SampleTests
{
    // What every project uses without saying so.
    private const string Usual = """
        global using System;
        global using System.Collections.Generic;
        global using System.IO;
        global using System.Linq;
        global using System.Net.Http;
        global using System.Threading;
        global using System.Threading.Tasks;
        """;

    [Fact]
    public void Each_sample_of_the_guides_compiles_as_it_stands()
    {
        var root = Path.GetDirectoryName(Folders.Content)!;
        var folder = Directory.CreateTempSubdirectory("tavoro-samples-").FullName;
        var samples = new[] { "README.md", "CONTRIBUTING.md" }.SelectMany(guide => Sample().Matches(File.ReadAllText(Path.Combine(root, guide)))
            .Select((sample, i) => Written($"{guide}-{i}.cs", sample.Groups[1].Value))).ToList();
        // Without a lower bound, a pattern that finds nothing would let the test pass on no
        // samples.
        Assert.InRange(samples.Count, 5, 100);

        // The runtime lies in "shared/NAME/VERSION" beside the compilers.
        var platform = new DirectoryInfo(RuntimeEnvironment.GetRuntimeDirectory()).Parent!.Parent!.Parent!.FullName;
        // Only SDKs with the major version of the running runtime count, and of these the last one
        // listed that has a compiler.
        var compiler = Directory.GetDirectories(Path.Combine(platform, "sdk"), $"{Environment.Version.Major}.*")
            .Select(static sdk => Path.Combine(sdk, "Roslyn", "bincore", "csc.dll")).Last(File.Exists);
        var known = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Append(Path.Combine(root, "artifacts", "bin", "ContentTool", "release", "Tavoro.ContentTool.dll"));

        // Under this name it sees what the projects hide from others.
        var options = Written("options.rsp", string.Join('\n', known.Select(static file => $"-reference:\"{file}\"")
            .Concat(["-noconfig", "-nologo", "-nullable", "-target:library", $"-out:\"{Path.Combine(folder, "Tavoro.AppTests.dll")}\"",
                $"\"{Written("Usual.cs", Usual)}\"", .. samples.Select(static file => $"\"{file}\"")])));
        using var run =
            Process.Start(new ProcessStartInfo(Path.Combine(platform, "dotnet"), ["exec", compiler, $"@{options}"]) { RedirectStandardOutput = true })!;
        // Read to the end before waiting: a compiler that fills the pipe would otherwise block,
        // and the test with it.
        var messages = run.StandardOutput.ReadToEnd();
        run.WaitForExit();
        Directory.Delete(folder, recursive: true);
        Assert.True(run.ExitCode == 0, messages);

        string Written(string name, string text)
        {
            var file = Path.Combine(folder, name);
            File.WriteAllText(file, text);
            return file;
        }
    }

    /// <summary>
    /// The lazy group ends at the first closing fence, and Singleline lets the dot cross lines. The
    /// opening fence needs a bare line feed right after it.
    /// </summary>
    [GeneratedRegex("```csharp\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Sample();
}
