using Tmds.DBus.Protocol;

namespace Ostrel;

/// <summary>The switch between clocks of 12 and 24 hours that some desktops have beside the region.</summary>
/// <remarks>It is asked once and tells of its changes by itself. Any thread.</remarks>
public static class DesktopClock
{
    private const string Portal = "org.freedesktop.portal.Desktop";
    private const string ObjectPath = "/org/freedesktop/portal/desktop";
    private const string Settings = "org.freedesktop.portal.Settings";
    private const string Group = "org.gnome.desktop.interface", Key = "clock-format";

    private static readonly TimeSpan _longestAnswer = TimeSpan.FromSeconds(10);

    private static volatile string? _format;

    static DesktopClock() => Engine.OnReset(static () => _format = null);

    /// <summary>Null where the region alone decides.</summary>
    public static bool? Is12Hour => _format switch
    {
        "12h" => true,
        "24h" => false,
        _ => null,
    };

    /// <summary>Other desktops have the setting too, as it came with its library: their users never see it.</summary>
    /// <param name="desktop">Names of the desktop, the most exact first: "ubuntu:GNOME".</param>
    internal static bool HasSwitch(string? desktop) => desktop?.Split(':').Contains("GNOME") == true;

    /// <summary>Keeps to the switch from now on.</summary>
    /// <returns>What keeps it so; null without a switch.</returns>
    internal static async Task<IDisposable?> Follow()
    {
        if (!HasSwitch(Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP"))
            || (Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") ?? DBusAddress.Session) is not { Length: > 0 } address)
            return null;
        var bus = new DBusConnection(address);
        try
        {
            await bus.ConnectAsync().AsTask().WaitAsync(_longestAnswer).ConfigureAwait(false);
            var changes = new MatchRule { Type = MessageType.Signal, Path = ObjectPath, Interface = Settings, Member = "SettingChanged", Arg0 = Group };
            await bus.AddMatchAsync(changes, static (message, _) => ReadChange(message), static its =>
            {
                if (its is { HasValue: true, Value: { } format })
                    _format = format;
            }, emitOnCapturedContext: false, ObserverFlags.None).AsTask().WaitAsync(_longestAnswer).ConfigureAwait(false);
            _format = await bus.CallMethodAsync(Question(bus), static (Message message, object? _) => Text(message.GetBodyReader().ReadVariantValue()))
                .WaitAsync(_longestAnswer).ConfigureAwait(false);
            return bus;
        }
        catch (Exception e) when (e is DBusExceptionBase or TimeoutException or ObjectDisposedException or IOException)
        {
            Log.Info($"The desktop doesn't tell its clock: {e.Message}");
            bus.Dispose();
            return null;
        }
    }

    private static string? ReadChange(Message message)
    {
        var reader = message.GetBodyReader();
        reader.ReadString();
        return reader.ReadString() == Key ? Text(reader.ReadVariantValue()) : null;
    }

    /// <summary>Answers come in a wrapping more than changes.</summary>
    private static string? Text(VariantValue value)
    {
        while (value.Type == VariantValueType.Variant)
            value = value.GetVariantValue();
        return value.Type == VariantValueType.String ? value.GetString() : null;
    }

    private static MessageBuffer Question(DBusConnection bus)
    {
        var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Portal, ObjectPath, Settings, "Read", "ss", MessageFlags.None);
        writer.WriteString(Group);
        writer.WriteString(Key);
        return writer.CreateMessage();
    }
}
