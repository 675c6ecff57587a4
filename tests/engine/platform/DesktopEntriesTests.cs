using Xunit;

namespace Ostrel.Tests;

public sealed class DesktopEntriesTests
{
    [Theory]
    [InlineData("/opt/tavoro/Tavoro", "/opt/tavoro/Tavoro")]
    [InlineData("/opt/100%/Tavoro", "/opt/100%%/Tavoro")]
    [InlineData("/home/me/My 100% $ky/Tavoro", "\"/home/me/My 100%% \\\\$ky/Tavoro\"")]
    [InlineData("a\\b\"c`", "\"a\\\\\\\\b\\\\\"c\\\\`\"")]
    public void Commands_are_escaped_for_the_command_and_for_the_file(string argument, string escaped) =>
        Assert.Equal(escaped, DesktopEntries.Escape(argument));

    [Theory]
    [InlineData(null, "[Default Applications]\nx=t.desktop\n")]
    [InlineData("[Added Associations]\nx=other.desktop\n", "[Added Associations]\nx=other.desktop\n\n[Default Applications]\nx=t.desktop\n")]
    [InlineData("[Default Applications]\ntext/html=web.desktop\n\n[More]\n", "[Default Applications]\nx=t.desktop\ntext/html=web.desktop\n\n[More]\n")]
    [InlineData("[Default Applications]\nx=chosen.desktop", "[Default Applications]\nx=chosen.desktop")]
    public void The_users_own_choices_stay(string? before, string after) => Assert.Equal(after, DesktopEntries.WithDefault(before, "x", "t.desktop"));
}
