using Ostrel;

// ./run [--scene NAME] [--profile FOLDER] [--meter]
var options = new EngineOptions { Scene = "Boot" };
for (var i = 0; i < args.Length; i++)
{
    // The value of an option, when it has one.
    var value = i + 1 < args.Length && !args[i + 1].StartsWith("--", StringComparison.Ordinal) ? args[i + 1] : null;
    switch (args[i])
    {
        case "--scene" when Scenes.Names.Contains(value):
            options = options with { Scene = value };
            i++;
            break;
        case "--scene":
            return Refuse($"Scenes: {string.Join(", ", Scenes.Names)}");
        case "--profile" when value != null:
            options = options with { ProfileFolder = value };
            i++;
            break;
        case "--meter":
            options = options with { Meter = true };
            break;
        default:
            return Refuse("Usage: ./run [--scene NAME] [--profile FOLDER] [--meter]");
    }
}

try
{
    Engine.Run(options);
    return Environment.ExitCode;
}
catch (PlatformNotSupportedException e)
{
    return Refuse(e.Message);
}

static int Refuse(string reason)
{
    Console.Error.WriteLine(reason);
    return 1;
}
