using Tmds.DBus.Protocol;
using Xunit;

namespace Ostrel.Tests;

public sealed class DesktopClockTests : IDisposable
{
    private const string Variable = "XDG_CURRENT_DESKTOP";

    private readonly string? _before = Environment.GetEnvironmentVariable(Variable);
    private readonly Stage _stage = new(draw: false);
    private readonly PrivateBus _bus = new();

    public void Dispose()
    {
        Environment.SetEnvironmentVariable(Variable, _before);
        _stage.Dispose();
        _bus.Dispose();
    }

    [Fact]
    public void The_clock_follows_the_switch_of_the_desktop()
    {
        Environment.SetEnvironmentVariable(Variable, "ubuntu:GNOME");
        using var desktop = new Desktop();
        var following = Task.Run(DesktopClock.Follow);
        Assert.True(_stage.StepUntil(static () => DesktopClock.Is12Hour == false));
        desktop.Tell("font-name", "12h");
        desktop.Tell("clock-format", "12h");
        Assert.True(_stage.StepUntil(static () => DesktopClock.Is12Hour == true));
        Assert.True(_stage.StepUntil(() => following.IsCompleted));
    }

    [Theory]
    [InlineData("KDE")]
    [InlineData(null)]
    public void Without_a_switch_the_region_decides(string? name)
    {
        Environment.SetEnvironmentVariable(Variable, name);
        using var desktop = new Desktop();
        var following = Task.Run(DesktopClock.Follow);
        Assert.True(_stage.StepUntil(() => following.IsCompleted));
        Assert.Null(DesktopClock.Is12Hour);
    }

    /// <summary>Its settings, as any program may ask for them.</summary>
    private sealed class Desktop : IPathMethodHandler, IDisposable
    {
        private const string Settings = "org.freedesktop.portal.Settings", Group = "org.gnome.desktop.interface";
        private readonly DBusConnection _bus = new(Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS")!);

        public Desktop() => Task.Run(async () =>
        {
            await _bus.ConnectAsync();
            _bus.AddMethodHandler(this);
            await _bus.RequestNameAsync("org.freedesktop.portal.Desktop", RequestNameOptions.None);
        }).Wait();

        public string Path => "/org/freedesktop/portal/desktop";
        public bool HandlesChildPaths => false;

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            var question = context.Request.GetBodyReader();
            Assert.Equal((Group, "clock-format"), (question.ReadString(), question.ReadString()));
            var answer = context.CreateReplyWriter("v");
            answer.WriteVariant(VariantValue.Variant("24h"));
            context.Reply(answer.CreateMessage());
            return default;
        }

        public void Tell(string key, string value)
        {
            var writer = _bus.GetMessageWriter();
            writer.WriteSignalHeader(null, Path, Settings, "SettingChanged", "ssv");
            writer.WriteString(Group);
            writer.WriteString(key);
            writer.WriteVariantString(value);
            _bus.TrySendMessage(writer.CreateMessage());
        }

        public void Dispose() => _bus.Dispose();
    }
}
