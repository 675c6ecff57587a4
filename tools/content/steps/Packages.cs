using System.ComponentModel;
using System.Diagnostics;
using System.Text.Json;

namespace Ostrel.Content;

/// <summary>The data packages of tools/content/package.json: installed together, in the exact versions of the lock file, when a step first needs one.</summary>
internal static class Packages
{
    private static readonly string _source = Path.Combine(Places.Root, "tools", "content");
    private static readonly string _installed = Path.Combine(Places.Artifacts, "packages");
    private static readonly Lazy<Dictionary<string, string>> _fingerprints = new(ReadLock);
    private static readonly Lazy<Task> _ready = new(static () => Task.Run(Install));

    /// <summary>Stands for all packages in the attribute of a step.</summary>
    public const string All = "*";

    public static IEnumerable<string> Names => _fingerprints.Value.Keys.Order(StringComparer.Ordinal);

    /// <summary>The package's hash in the lock file, which changes with its version.</summary>
    public static string Fingerprint(string name) =>
        name == All ? string.Concat(Names.Select(Fingerprint)) :
        _fingerprints.Value.GetValueOrDefault(name) ?? throw new InvalidOperationException($"{name} isn't in tools/content/package-lock.json");

    /// <summary>Ends when they are installed, or can't be.</summary>
    public static Task Ready => _ready.Value;

    public static string Folder(string name)
    {
        Ready.GetAwaiter().GetResult();
        return Path.Combine(_installed, "node_modules", name);
    }

    private static Dictionary<string, string> ReadLock()
    {
        const string Prefix = "node_modules/";
        using var json = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(_source, "package-lock.json")));
        var packages = json.RootElement.GetProperty("packages");

        // Packages that others bring along hold code, of which nothing is used.
        var named = packages.GetProperty("").GetProperty("dependencies");
        return packages.EnumerateObject()
            .Where(entry => entry.Name.StartsWith(Prefix, StringComparison.Ordinal) && named.TryGetProperty(entry.Name[Prefix.Length..], out _))
            .ToDictionary(entry => entry.Name[Prefix.Length..], entry => entry.Value.GetProperty("integrity").GetString()!);
    }

    private static void Install()
    {
        try
        {
            using var script = Process.Start(new ProcessStartInfo(Path.Combine(_source, "packages.sh"))
            {
                RedirectStandardError = true,
                RedirectStandardOutput = true,
            })!;
            var output = script.StandardOutput.ReadToEndAsync();
            var errors = script.StandardError.ReadToEnd();
            script.WaitForExit();
            if (script.ExitCode != 0)
                throw new StepException(
                    $"The data packages {string.Join(", ", _fingerprints.Value.Keys)} couldn't be fetched:\n{errors.Trim()}\n{output.Result.Trim()}");
        }
        catch (Win32Exception e)
        {
            throw new StepException($"The data packages couldn't be fetched: {e.Message}");
        }
    }
}
