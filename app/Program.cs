using Ostrel;

const string Usage = """
    Usage: ./run [--scene NAME] [--profile FOLDER] [--meter]

      --scene NAME      starts this scene alone: {0}
      --profile FOLDER  keeps settings and all other files of the user in this folder
      --meter           writes frame times every ten seconds
      --help            shows this
    """;

var options = new EngineOptions { Scene = "Boot" };
for (var i = 0; i < args.Length; i++)
{
    // The value of an option, when it has one.
    var value = i + 1 < args.Length && !args[i + 1].StartsWith("--", StringComparison.Ordinal) ? args[i + 1] : null;
    switch (args[i])
    {
        case "--help":
            Console.WriteLine(Usage, AllScenes());
            return 0;
        case "--scene" when Scenes.Names.Contains(value):
            options = options with { Scene = value };
            i++;
            break;
        case "--scene":
            return Refuse($"{(value == null ? "--scene needs a name." : $"There is no scene \"{value}\".")} Scenes: {AllScenes()}");
        case "--profile" when value != null:
            options = options with { ProfileFolder = value };
            i++;
            break;
        case "--profile":
            return Refuse("--profile needs a folder.");
        case "--meter":
            options = options with { Meter = true };
            break;
        default:
            return Refuse($"There is no option \"{args[i]}\". Options: --scene NAME, --profile FOLDER, --meter, --help");
    }
}

return Engine.Run(options);

static string AllScenes() => string.Join(", ", Scenes.Names);

static int Refuse(string reason)
{
    Console.Error.WriteLine(reason);
    return 1;
}
