/*
 * Tests two hand-overs between the program and its listeners: the question whether it may quit,
 * and the answers to permission requests. Each test runs on a Stage without drawing and lets its
 * callbacks append what they hear to _seen, whose content and order are then compared.
 */
using Xunit;
using static Ostrel.AndroidPermissions;

namespace Ostrel.Tests;

public sealed class LifeTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly List<string> _seen = [];

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Who_objects_keeps_the_program_open_and_is_asked_again()
    {
        var mayQuit = false;
        bool Ask()
        {
            _seen.Add("asked");
            return mayQuit;
        }
        ApplicationExtensions.AddCanQuitCheck(Ask);
        ApplicationExtensions.AddCanQuitCheck(Ask);

        ApplicationExtensions.Quit();
        mayQuit = true;
        ApplicationExtensions.Quit();
        ApplicationExtensions.Quit();

        // Ask is registered twice but heard once per Quit: the first gets false, the second true,
        // and the third asks no more.
        Assert.Equal(["asked", "asked"], _seen);
    }

    [Fact]
    public void Every_answer_reaches_every_listener_in_a_later_frame()
    {
        Dispatcher.Instance!.Ensure();
        OnPermissionResult += (code, result) => _seen.Add($"{code} {result}");

        RequestPermissions(STORAGE, RequestCode.STORAGE);
        DeniesAll = true;
        RequestPermissions(CAMERA, RequestCode.CAMERA);
        // Both answers are still due here; the step brings them, and STORAGE keeps its grant
        // although DeniesAll was set before delivery.
        Assert.Empty(_seen);
        _stage.Step();
        Assert.Equal(["STORAGE Granted", "CAMERA Denied"], _seen);
    }
}
