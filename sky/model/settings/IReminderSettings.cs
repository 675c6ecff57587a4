namespace Ostrel.NoctovaPro.Settings;

/// <summary>Reminders.</summary>
public interface IReminderSettings
{
    /// <summary>Lead time in minutes of the last saved reminder, offered for the next one.</summary>
    FloatState OffsetReminder { get; set; }

    /// <summary>Reminders sound with the program's own tone. It is tried out with a share of the users.</summary>
    BoolState CustomSoundABTest { get; set; }
}
