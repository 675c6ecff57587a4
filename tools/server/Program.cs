/*
 * Turns the arguments into a folder and options, creates the test server from them, gives it a
 * forecast for the current UTC day and the contents of the folder, prints its address and then
 * sleeps until the process is ended.
 */
using Ostrel.Server;

var usage = $"""
    Plays the servers of the program on this machine.
      dotnet run --project tools/server [FOLDER] [--port NUMBER] [--fault NAME]
    Files of FOLDER are served under their paths. Below "queries" lie the answers to questions, each named after its question: "SearchSkyObjects.json".
    Without them it knows a forecast of the weather only. Faults: {string.Join(", ", Enum.GetNames<Fault>())}.
    """;

var options = new Dictionary<string, string>();
string? folder = null;
for (var i = 0; i < args.Length; i++)
{
    if (!args[i].StartsWith("--"))
        folder = args[i];
    else if (args[i] is "--port" or "--fault" && i + 1 < args.Length)
        options[args[i][2..]] = args[++i];
    else
    {
        // Reached by --help, by an unknown option, and by a --port or --fault that comes last and
        // so has no value.
        Console.WriteLine(usage);
        return args[i] == "--help" ? 0 : 1;
    }
}

using var server = new TestServer(
    int.Parse(options.GetValueOrDefault("port", "0")))
{ Fault = Enum.Parse<Fault>(options.GetValueOrDefault("fault", "None"), ignoreCase: true) };
server.Foretell(DateTime.UtcNow.Date);
foreach (var path in folder == null ? [] : Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
{
    var name = Path.GetRelativePath(folder!, path).Replace('\\', '/');
    // An answer is read from disk whenever its function is called, so it can be edited while the
    // server runs; other files are read once, here.
    if (name.StartsWith("queries/"))
        server.Answers[Path.GetFileNameWithoutExtension(path)] = _ => File.ReadAllText(path);
    else
        server.Files["/" + name] = new(File.ReadAllBytes(path), name.EndsWith(".json") ? "application/json" : "application/octet-stream");
}

Console.WriteLine($$"""
    {{server.Address}}
    A profile speaks with it through its own "edition.json":
      {"serverURL": "{{server.Address}}", "mainEndpoint": "{{server.Address}}", "weatherEndpoint": "{{server.Address}}"}
    """);
Thread.Sleep(Timeout.Infinite);
return 0;
