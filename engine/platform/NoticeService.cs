using Tmds.DBus.Protocol;

namespace Ostrel;

/// <summary>The desktop's own service for short messages, on the user's bus.</summary>
/// <remarks>It numbers messages by itself, and anew after each of its starts. All calls and answers may be on any thread.</remarks>
internal sealed class NoticeService : IDisposable
{
    private const string Name = "org.freedesktop.Notifications";
    private const string ObjectPath = "/org/freedesktop/Notifications";
    private const string Bus = "org.freedesktop.DBus";
    private const string Tap = "default";
    private const byte LowUrgency = 0;

    // The bus may have to start the service first.
    private static readonly TimeSpan _longestAnswer = TimeSpan.FromSeconds(10);

    // A busy desktop shows late what it was sent: told in another way before that, it would be told twice.
    private static readonly TimeSpan _longestShow = TimeSpan.FromMinutes(1);

    private readonly DBusConnection _bus;
    private readonly Dictionary<uint, string> _tokens = [];
    private bool _readsMarks;
    private bool _playsFiles;

    private NoticeService(DBusConnection bus) => _bus = bus;

    /// <summary>A message was clicked. With the text the window may come to the front.</summary>
    public event Action<uint, string?>? Tapped;

    /// <summary>A message is gone, whoever closed it.</summary>
    public event Action<uint>? Closed;

    /// <summary>The service was started anew and knows none of the messages.</summary>
    public event Action? Restarted;

    /// <summary>The bus is gone.</summary>
    public event Action? Ended;

    /// <summary>Null where there is no such service.</summary>
    public static async Task<NoticeService?> Find()
    {
        if ((Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") ?? DBusAddress.Session) is not { Length: > 0 } address)
            return null;
        var service = new NoticeService(new(address));
        try
        {
            await service._bus.ConnectAsync().AsTask().WaitAsync(_longestAnswer).ConfigureAwait(false);
            await service.AskAbilities().ConfigureAwait(false);
            await service.Listen().ConfigureAwait(false);
            return service;
        }
        catch (Exception e) when (IsFailure(e))
        {
            Log.Info($"The desktop shows no messages: {e.Message}");
            service.Dispose();
            return null;
        }
    }

    /// <summary>False when the service doesn't take it. If it shows it even later, it is closed at once.</summary>
    /// <param name="isKnown">The user has seen it before: it comes without a sound, and covers nothing where the desktop has a list.</param>
    /// <param name="shown">Told the message's number before anything else is told of it.</param>
    public async Task<bool> Show(Notice notice, bool isKnown, Action<uint> shown)
    {
        // Whatever comes first says what became of it: the answer, or the end of all patience.
        var isOpen = 1;
        try
        {
            await _bus.CallMethodAsync(Write(notice, isKnown), (Message message, object? _) =>
            {
                var id = message.GetBodyReader().ReadUInt32();
                if (Interlocked.Exchange(ref isOpen, 0) == 1)
                    shown(id);
                else
                    Task.Run(() => Close(id));
                return id;
            }).WaitAsync(_longestShow).ConfigureAwait(false);
            return true;
        }
        catch (Exception e) when (IsFailure(e))
        {
            if (Interlocked.Exchange(ref isOpen, 0) == 0)
                return true;
            Log.Warning($"The desktop didn't show \"{notice.Title}\": {e.Message}");
            return false;
        }
    }

    public async Task Close(uint id)
    {
        try
        {
            await _bus.CallMethodAsync(Call("CloseNotification", "u", id)).WaitAsync(_longestAnswer).ConfigureAwait(false);
        }
        catch (Exception e) when (IsFailure(e))
        {
            // It is gone already, or its service is.
        }
    }

    public void Dispose() => _bus.Dispose();

    private static bool IsFailure(Exception e) => e is DBusExceptionBase or TimeoutException or ObjectDisposedException or IOException;

    private async Task AskAbilities()
    {
        var abilities = await _bus.CallMethodAsync(Call("GetCapabilities"), static (Message message, object? _) => message.GetBodyReader().ReadArrayOfString())
            .WaitAsync(_longestAnswer).ConfigureAwait(false);
        _readsMarks = abilities.Contains("body-markup");
        _playsFiles = abilities.Contains("sound");
    }

    private async Task Listen()
    {
        var signals = new MatchRule { Type = MessageType.Signal, Sender = Name, Path = ObjectPath, Interface = Name };
        await _bus.AddMatchAsync(signals, static (message, _) => ReadSignal(message), its => Tell(its), emitOnCapturedContext: false,
            ObserverFlags.EmitOnConnectionFailed).AsTask().WaitAsync(_longestAnswer).ConfigureAwait(false);
        var starts = new MatchRule { Type = MessageType.Signal, Sender = Bus, Interface = Bus, Member = "NameOwnerChanged", Arg0 = Name };
        await _bus.AddMatchAsync(starts,
            static (message, _) =>
            {
                var reader = message.GetBodyReader();
                reader.ReadString();
                reader.ReadString();
                return reader.ReadString();
            },
            its =>
            {
                if (its is { HasValue: true, Value.Length: > 0 })
                    _ = Welcome();
            },
            emitOnCapturedContext: false, ObserverFlags.None).AsTask().WaitAsync(_longestAnswer).ConfigureAwait(false);
    }

    /// <summary>Another service may have taken the place of the first.</summary>
    private async Task Welcome()
    {
        try
        {
            await AskAbilities().ConfigureAwait(false);
            Restarted?.Invoke();
        }
        catch (Exception e) when (IsFailure(e))
        {
            Log.Warning($"The desktop's new service for messages doesn't answer: {e.Message}");
        }
    }

    private static (string? Member, uint Id, string Text) ReadSignal(Message message)
    {
        var reader = message.GetBodyReader();
        return message.MemberAsString switch
        {
            "ActionInvoked" or "ActivationToken" => (message.MemberAsString, reader.ReadUInt32(), reader.ReadString()),
            "NotificationClosed" => (message.MemberAsString, reader.ReadUInt32(), ""),
            _ => default,
        };
    }

    private void Tell(Notification<(string? Member, uint Id, string Text)> signal)
    {
        if (!signal.HasValue)
        {
            Ended?.Invoke();
            return;
        }

        var (member, id, text) = signal.Value;
        switch (member)
        {
            case "ActivationToken":
                _tokens[id] = text;
                break;
            case "ActionInvoked" when text == Tap:
                _tokens.Remove(id, out var token);
                Tapped?.Invoke(id, token);
                break;
            case "NotificationClosed":
                _tokens.Remove(id);
                Closed?.Invoke(id);
                break;
        }
    }

    private MessageBuffer Write(Notice notice, bool isKnown)
    {
        var writer = _bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Name, ObjectPath, Name, "Notify", "susssasa{sv}i", MessageFlags.None);
        writer.WriteString("Tavoro");
        writer.WriteUInt32(0);
        writer.WriteString(Folders.Locate(DesktopEntries.IconFile) ?? "");
        writer.WriteString(notice.Title);
        writer.WriteString(_readsMarks ? notice.Text.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;") : notice.Text);
        writer.WriteArray(new[] { Tap, "Tavoro" });
        var hints = writer.WriteDictionaryStart();
        writer.WriteDictionaryEntryStart();
        writer.WriteString("desktop-entry");
        writer.WriteVariantString(DesktopEntries.Name);
        if (isKnown)
        {
            writer.WriteDictionaryEntryStart();
            writer.WriteString("suppress-sound");
            writer.WriteVariantBool(true);
            writer.WriteDictionaryEntryStart();
            writer.WriteString("urgency");
            writer.WriteVariantByte(LowUrgency);
        }
        else if (notice.Sound != null && _playsFiles)
        {
            writer.WriteDictionaryEntryStart();
            writer.WriteString("sound-file");
            writer.WriteVariantString(notice.Sound);
        }

        writer.WriteDictionaryEnd(hints);
        // It never goes by itself.
        writer.WriteInt32(0);
        return writer.CreateMessage();
    }

    private MessageBuffer Call(string method, string? signature = null, uint id = 0)
    {
        var writer = _bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Name, ObjectPath, Name, method, signature, MessageFlags.None);
        if (signature != null)
            writer.WriteUInt32(id);
        return writer.CreateMessage();
    }
}
