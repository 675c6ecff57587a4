using System.Text;
using System.Text.Json;
using System.Xml.Linq;

namespace Ostrel.Content;

/// <summary>Writes whose work is in the program and its data: a list of all packages, and their licences in full.</summary>
internal static class Notices
{
    // What the program itself is made with, this tool's packages among them.
    private const string Restored = "artifacts/obj/App/project.assets.json";

    private sealed record Package(string Name, string Version, string Licence, string? Copyright, string Folder)
    {
        /// <summary>For packages that come without the text of their licence.</summary>
        public string Holder { get; init; } = "";
    }

    [Step("notices", Reads = ["notices"], Writes = ["notices/packages.txt", "notices/licences.txt"], Packages = [Packages.All], Code = [Restored])]
    private static void Write(StepFiles files)
    {
        var packages = CodePackages().Concat(Packages.Names.Select(name => DataPackage(files.Package(name))))
            .OrderBy(package => package.Name, StringComparer.OrdinalIgnoreCase).ToList();

        var list = new StringBuilder(File.ReadAllText(files.Read("notices/introduction.txt"))).Append('\n');
        foreach (var package in packages)
            list.Append($"{package.Name} {package.Version}: {package.Licence}{(package.Copyright == null ? "" : ". " + package.Copyright)}\n");
        // Data that came by other ways has a notice of its own there.
        foreach (var notice in Directory.EnumerateFiles(files.Read("notices"), "*.txt")
            .Where(file => Path.GetFileName(file) != "introduction.txt").Order(StringComparer.Ordinal))
            list.Append('\n').Append(File.ReadAllText(notice).Trim()).Append('\n');
        File.WriteAllText(files.Write("notices/packages.txt"), list.ToString());

        // Many packages bring the same text, so each one stands there once, below the names of all of them.
        var texts = packages.SelectMany(package => Texts(package, files.Read("notices/licences")).Select(text => (package.Name, Text: text)))
            .GroupBy(licence => licence.Text, licence => licence.Name);
        File.WriteAllText(files.Write("notices/licences.txt"),
            string.Join("\n\n\n", texts.Select(text => $"{string.Join(", ", text.Distinct())}\n\n{text.Key}")) + "\n");
    }

    /// <summary>What the package brings, or else the usual text of the licence that it names.</summary>
    private static IEnumerable<string> Texts(Package package, string usual)
    {
        var own = LicenceFiles(package.Folder).Select(Text).ToList();
        if (own.Count > 0)
            return own;
        var file = Path.Combine(usual, package.Licence + ".txt");
        return File.Exists(file)
            ? [$"{package.Holder}\n\n{Text(file)}"]
            : throw new StepException($"{package.Name} comes without its licence, \"{package.Licence}\": its text belongs into content/notices/licences");

        static string Text(string file) => File.ReadAllText(file).ReplaceLineEndings("\n").Trim();
    }

    private static IEnumerable<string> LicenceFiles(string folder) => Directory.EnumerateFiles(folder).Order(StringComparer.Ordinal)
        .Where(file => Path.GetFileName(file) is var name
            && (name.StartsWith("licen", StringComparison.OrdinalIgnoreCase) || name.Contains("notice", StringComparison.OrdinalIgnoreCase)));

    private static IEnumerable<Package> CodePackages()
    {
        using var restored = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(Places.Root, Restored)));
        var roots = restored.RootElement.GetProperty("packageFolders").EnumerateObject().Select(folder => folder.Name).ToList();
        foreach (var library in restored.RootElement.GetProperty("libraries").EnumerateObject())
        {
            if (library.Value.GetProperty("type").GetString() != "package")
                continue;
            var folder = roots.Select(root => Path.Combine(root, library.Value.GetProperty("path").GetString()!)).First(Directory.Exists);
            var facts = XDocument.Load(Directory.EnumerateFiles(folder, "*.nuspec").First())
                .Root!.Elements().First().Elements().ToLookup(element => element.Name.LocalName);
            var licence = facts["license"].FirstOrDefault();
            var text = licence?.Attribute("type")?.Value == "file"
                ? File.ReadLines(Path.Combine(folder, licence.Value)).First(line => line.Trim().Length > 0).Trim()
                : licence?.Value;
            var (copyright, authors) = (facts["copyright"].FirstOrDefault()?.Value, facts["authors"].FirstOrDefault()?.Value);
            yield return new Package(facts["id"].First().Value, facts["version"].First().Value, text ?? "see its page", copyright, folder)
            {
                Holder = copyright?.StartsWith("Copyright", StringComparison.Ordinal) == true ? copyright : $"Copyright {copyright ?? authors}",
            };
        }
    }

    private static Package DataPackage(string folder)
    {
        using var facts = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(folder, "package.json")));
        string? Text(string name) =>
            facts.RootElement.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString() : null;
        return new Package(Text("name")!, Text("version")!, Text("license") ?? "see its licence below", null, folder);
    }
}
