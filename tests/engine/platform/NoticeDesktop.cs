using Tmds.DBus.Protocol;

namespace Ostrel.Tests;

/// <summary>A desktop that shows messages, and a user who clicks them.</summary>
internal sealed class NoticeDesktop : IPathMethodHandler, IDisposable
{
    private const string Name = "org.freedesktop.Notifications";
    private readonly DBusConnection _bus = new(Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS")!);
    private readonly string[] _abilities;
    private uint _last;

    public NoticeDesktop(params string[] abilities)
    {
        _abilities = abilities;
        Task.Run(async () =>
        {
            await _bus.ConnectAsync();
            _bus.AddMethodHandler(this);
            await _bus.RequestNameAsync(Name, RequestNameOptions.None);
        }).Wait();
    }

    public string Path => "/org/freedesktop/Notifications";
    public bool HandlesChildPaths => false;

    /// <summary>It takes messages and answers nothing.</summary>
    public bool IsBusy { get; set; }

    /// <summary>What was clicked stays until its program closes it.</summary>
    public bool KeepsClicked { get; init; }

    /// <summary>What stands there: title, text and sound.</summary>
    public Dictionary<uint, string> Shown { get; } = [];

    public ValueTask HandleMethodAsync(MethodContext context)
    {
        var reader = context.Request.GetBodyReader();
        switch (context.Request.MemberAsString)
        {
            case "GetCapabilities":
                var abilities = context.CreateReplyWriter("as");
                abilities.WriteArray(_abilities);
                context.Reply(abilities.CreateMessage());
                break;
            case "Notify":
                reader.ReadString();
                reader.ReadUInt32();
                reader.ReadString();
                var text = $"{reader.ReadString()}|{reader.ReadString()}";
                reader.ReadArrayOfString();
                var hints = reader.ReadDictionaryOfStringToVariantValue();
                lock (Shown)
                    Shown[++_last] = text + (hints.TryGetValue("sound-file", out var sound) ? "|" + sound.GetString() : "");
                if (IsBusy)
                {
                    context.DisposesAsynchronously = true;
                    break;
                }

                var id = context.CreateReplyWriter("u");
                id.WriteUInt32(_last);
                context.Reply(id.CreateMessage());
                break;
            case "CloseNotification":
                var closed = reader.ReadUInt32();
                lock (Shown)
                    Shown.Remove(closed);
                context.Reply(context.CreateReplyWriter(null!).CreateMessage());
                Tell("NotificationClosed", "uu", closed, null);
                break;
        }

        return default;
    }

    public void Click(uint id)
    {
        Tell("ActivationToken", "us", id, "token");
        Tell("ActionInvoked", "us", id, "default");
        if (KeepsClicked)
            return;
        lock (Shown)
            Shown.Remove(id);
        Tell("NotificationClosed", "uu", id, null);
    }

    public void Dispose() => _bus.Dispose();

    private void Tell(string member, string signature, uint id, string? text)
    {
        var writer = _bus.GetMessageWriter();
        writer.WriteSignalHeader(null, Path, Name, member, signature);
        writer.WriteUInt32(id);
        if (text == null)
            writer.WriteUInt32(3);
        else
            writer.WriteString(text);
        _bus.TrySendMessage(writer.CreateMessage());
    }
}
