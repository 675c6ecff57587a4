namespace Ostrel.NoctovaPro.Settings;

/// <summary>Reminders.</summary>
public interface IReminderSettings
{
    /// <summary>Lead time in minutes of the last saved reminder, offered for the next one.</summary>
    FloatState OffsetReminder { get; set; }

    /// <summary>Reminders use the app's own notification sound; the group is chosen by subsystem 22.</summary>
    BoolState CustomSoundABTest { get; set; }
}
