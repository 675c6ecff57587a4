/*
 * Tests input, safe zones, permissions and animated values through a Stage that plays the part of
 * the devices. Touches, keys and pointer moves are queued on the Stage and take effect with its
 * Step, after which InputWrapper is asked. The remaining tests feed their data straight into the
 * object or delegate concerned.
 */
using System.Numerics;
using Ostrel.InputCapture;
using Xunit;

namespace Ostrel.Tests;

public sealed class InputTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Mouse_and_fingers_take_turns()
    {
        _stage.Touch(1, new(100, 200));
        _stage.Touch(2, new(300, 400));
        _stage.Step();
        // With two fingers the mouse stands midway: (100, 200) and (300, 400) give (200, 300).
        // They press button 1 and not button 2.
        Assert.Equal((new Vector3(200, 300, 0), true, false), (InputWrapper.MousePosition, InputWrapper.GetMouseButton(1), InputWrapper.GetMouseButton(2)));

        _stage.Lift(1);
        _stage.Lift(2);
        _stage.Step(2);
        // The position stays where the fingers left it until the real mouse moves.
        Assert.Equal((new Vector3(200, 300, 0), 0), (InputWrapper.MousePosition, InputWrapper.TouchCount));

        _stage.Point(10, 20);
        _stage.Step();
        Assert.Equal(new Vector3(10, 20, 0), InputWrapper.MousePosition);
        Assert.Equal(default, InputWrapper.GetTouch(0));
    }

    [Fact]
    public void Two_opposite_keys_mean_back()
    {
        _stage.Hold((Key)'a');
        _stage.Hold((Key)'d');
        _stage.Step();
        // Opposite keys don't cancel out to 0; the negative side wins.
        Assert.Equal(-1, InputWrapper.GetAxisRaw("Horizontal"));
    }

    [Fact]
    public void A_recorded_frame_answers_without_a_device()
    {
        var manager = new SceneObject("Input").Add<CacheInputManager>();
        // Info is filled by hand, and the phase arrives as text that must be turned into
        // TouchPhase.Ended.
        manager.Info = new InputInfo { TouchCount = 1, Touches = { [0] = new TouchInfo(new(3, 4), default, 0, 1, 1, "Ended") } };
        Assert.Equal((1, new Vector2(3, 4), TouchPhase.Ended, false),
            (manager.TouchCount, manager.GetTouch(0).Position, manager.GetTouch(0).Phase, manager.GetMouseButton(2)));
    }

    [Fact]
    public void Insets_follow_the_design()
    {
        _stage.Resize(1080, 2340);
        _stage.Step();
        SafeZones.CustomInsets = () => new Insets(0, 0, 80, 34);
        // Screen pixels become units of the design, in whole numbers: a factor of about 0.81 makes
        // 65 of 80 and 28 of 34.
        Assert.Equal(new Insets(0, 0, 65, 28), SafeZones.GetInterfaceSafeZoneInsets());
    }

    [Fact]
    public void Only_the_cameras_answer_counts_for_the_camera()
    {
        // Read for its effect alone, before the request whose answer comes in a later frame.
        _ = Dispatcher.Instance;
        List<bool> answers = [];
        AndroidPermissions.DeniesAll = true;
        new DeviceCamera().RequestAuthorization(answers.Add);
        // This request is denied as well; if its answer were taken for the camera's, the list
        // would hold two entries.
        AndroidPermissions.RequestPermissions(AndroidPermissions.CONTACT, AndroidPermissions.RequestCode.CONTACT);
        Assert.Empty(answers);
        _stage.Step(2);
        Assert.Equal([false], answers);
    }

    [Fact]
    public void A_value_drives_itself_and_a_change_on_the_way_ends_the_first()
    {
        var owner = new SceneObject("Owner").Add<Accessibility>();
        List<float> told = [];
        List<string> ends = [];
        var value = new EngineAnimatedFloat(0, told.Add, owner);
        // 0.1 seconds are about six frames, so the second change after two steps meets the first
        // on its way and ends it with False.
        value.ChangeValue(1, 0.1f, arrived => ends.Add("first " + arrived));
        _stage.Step(2);
        value.ChangeValue(1, 0.1f, arrived => ends.Add("second " + arrived));
        _stage.Step(10);
        Assert.Equal(["first False", "second True"], ends);
        Assert.Equal([0f, 0f], told[..2]);
        Assert.Equal([1f, 1f], told[^2..]);
        // The values may not fall: the second change has to go on from where the first stood
        // instead of from 0.
        Assert.Equal(told, told.Order());
    }
}
