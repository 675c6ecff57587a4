/*
 * Turns the command line into EngineOptions and returns what Engine.Run gives as the exit code.
 * Two forms with a single argument are taken first and end the process without the engine: one
 * calls Background.Keep, the other Background.Run. After them a waiting reminder goes to
 * NotificationScript, and then the arguments are read from left to right. A refused argument ends
 * the start with 1, before the engine runs.
 */
using Ostrel;
using Ostrel.NoctovaPro;
using Ostrel.Service.Links;
using Ostrel.Service.Notification;

const string Usage = """
    Usage: ./run [--scene NAME] [--profile FOLDER] [--meter] [LINK]

      LINK              opens what it speaks of, such as {1}://show/calendar, also in a program that runs already
      --scene NAME      starts this scene alone: {0}
      --profile FOLDER  keeps settings and all other files of the user in this folder
      --meter           writes frame times and memory every ten seconds
      --help            shows this
    """;

// The desktop starts the program this way.
if (args is [Background.Option])
{
    Background.Keep();
    return 0;
}

if (args is [Background.KeptOption])
{
    Background.Run(ReminderWatch.Wait);
    return 0;
}

// The small process has shown a reminder, and somebody has clicked it.
if (Background.TakeReason() is { } reminder)
    NotificationScript.OnLocalPushAccepted(reminder);

var options = new EngineOptions { Scene = BootScene.Name, Prepare = StartUp.Prepare, UnansweredScene = UnansweredScene.Name };
// An option that uses its value moves i once more, or the value would be read as an argument of
// its own. With "--profile data --meter" i is 0 and then 2.
for (var i = 0; i < args.Length; i++)
{
    // The value of an option, when it has one.
    var value = i + 1 < args.Length && !args[i + 1].StartsWith("--", StringComparison.Ordinal) ? args[i + 1] : null;
    switch (args[i])
    {
        case "--help":
            Console.WriteLine(Usage, string.Join(", ", AllScenes()), OpenURLManager.OwnScheme);
            return 0;
        case "--scene" when AllScenes().Contains(value):
            // Prepare is dropped for a scene alone. Where NxProRunApplication runs all the same,
            // it sees that IsPrepared is false and calls StartUp.Prepare itself.
            options = options with { Scene = value, Prepare = null, StartsAlways = true };
            i++;
            break;
        case "--scene":
            return Refuse($"{(value == null ? "--scene needs a name." : $"There is no scene \"{value}\".")} Scenes: {string.Join(", ", AllScenes())}");
        case "--profile" when !string.IsNullOrWhiteSpace(value):
            options = options with { ProfileFolder = value };
            i++;
            break;
        case "--profile":
            return Refuse("--profile needs a folder.");
        case "--meter":
            options = options with { Meter = true };
            break;
        // That of an earlier version says it this way.
        case Background.Option when value != null:
            NotificationScript.OnLocalPushAccepted(value);
            i++;
            break;
        case var link when options.Link == null && OpenURLManager.IsLink(link):
            // With Link set, a second link no longer meets the condition of this case and is
            // refused as an unknown option.
            options = options with { Link = link };
            break;
        default:
            return Refuse($"There is no option \"{OpenURLManager.Shorten(args[i])}\". Options: --scene NAME, --profile FOLDER, --meter, --help. "
                + $"A link begins with \"{OpenURLManager.OwnScheme}://\".");
    }
}

// Whoever tries everything in a sample keeps place, reminders and colours.
if (options is { Scene: not BootScene.Name, ProfileFolder: null })
    options = options with { ProfileFolder = Path.Combine(Folders.Persistent, "scenes") };

return Engine.Run(options);

// The program's two halves stand on its services, which "Boot" builds.
static IEnumerable<string> AllScenes() => Scenes.Names.Except([MainScenes.Sky, MainScenes.Interface, UnansweredScene.Name]);

static int Refuse(string reason)
{
    Console.Error.WriteLine(reason);
    return 1;
}
