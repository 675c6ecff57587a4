namespace Ostrel.Content;

/// <summary>The sound of a reminder. The user's desktop plays it, so it is a file of its own.</summary>
internal static class ReminderSound
{
    [Step("reminder-sound", Writes = ["Reminders"])]
    private static void Make(StepFiles files) => files.Write("Reminders/braldin.wav", Music.Ring([7, 10], 1.8f));
}
