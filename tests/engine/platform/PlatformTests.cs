using Xunit;

namespace Ostrel.Tests;

public sealed class PlatformTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void What_is_missing_answers_quietly()
    {
        Assert.False(Platform.Sensors.IsPresent);
        Assert.Equal(default, Platform.Sensors.Gravity);
        Assert.Empty(Platform.Cameras.Devices);
        Assert.True(Platform.Permission(Permission.Position));
        Assert.False(Platform.OpenSettings());
        Assert.False(Platform.Open("https://example.org"));
    }

    [Theory]
    [InlineData("https://example.org/a b?q=\"x\"", "https://example.org/a%20b?q=%22x%22")]
    [InlineData("mailto:someone@example.org", "mailto:someone@example.org")]
    [InlineData("mailto:a@example.org?attach=/etc/passwd&Subject=Hi%26attach=x&cc=b&body=a?b", "mailto:a@example.org?Subject=Hi%26attach=x&body=a?b")]
    [InlineData("MAILTO:a@example.org?attachment=/etc/passwd", "mailto:a@example.org")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("/usr/bin/env", null)]
    [InlineData("--help", null)]
    [InlineData("ssh://example.org", null)]
    public void Only_pages_and_letters_are_opened(string address, string? opened)
    {
        string? asked = null;
        Platform.Opener = its =>
        {
            asked = its;
            return true;
        };
        Assert.Equal(opened != null, Platform.Open(address));
        Assert.Equal(opened, asked);
    }

    /// <summary>The desktop's helper starts all the same and ends with an error.</summary>
    [Theory]
    [InlineData("false", true)]
    [InlineData("no-such-helper", true)]
    [InlineData("true", false)]
    public void A_page_that_no_browser_takes_is_told(string helper, bool isMissing)
    {
        var missing = new List<string>();
        Browser.Command = helper;
        Browser.Missing += missing.Add;
        Assert.True(Platform.Open("https://example.org/x"));
        Assert.True(_stage.StepUntil(() => Browser.Asking.IsCompleted));
        _stage.Step();
        Assert.Equal(isMissing ? ["https://example.org/x"] : [], missing);
    }

    [Theory]
    [InlineData(null, null)]
    [InlineData("50.087 14.421 235\n", 235.0)]
    [InlineData("50.087 14.421", 0.0)]
    [InlineData("91 14.421", null)]
    [InlineData("north", null)]
    public void The_position_comes_from_a_file_in_a_later_frame(string? file, double? altitude)
    {
        if (file != null)
            File.WriteAllText(Path.Combine(Folders.Persistent, "position.txt"), file);
        var answers = new List<PositionFix?>();
        Platform.Position.Answered += answers.Add;
        Platform.Position.Request();
        Assert.Empty(answers);

        _stage.Step(3);
        Assert.Equal([altitude == null ? null : new PositionFix(50.087, 14.421, altitude.Value)], answers);
        Assert.Equal(answers[0], Platform.Position.Last);
    }

    [Fact]
    public void Preferences_are_saved_a_second_after_the_last_change()
    {
        var file = Path.Combine(Folders.Persistent, "preferences.json");
        Preferences.Set("a", 1);
        _stage.Step(50);
        Preferences.Set("a", 2);
        _stage.Step(50);
        Assert.False(File.Exists(file));
        _stage.Step(20);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file), Stage.Patience));
    }
}
