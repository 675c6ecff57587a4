/*
 * Puts the public controls one after another on a bare root, without the children their templates
 * would give them, and sends each a click, a drag and a turn of the wheel. The stage must record
 * no failure, and the log must hold exactly the two expected errors.
 */
using Xunit;

namespace Ostrel.Tests;

public class MissingPartsTests
{
    /// <summary>A template may lack any child, picture, font or translation: that leaves a gap or the key, and one line in the log.</summary>
    [Fact]
    public void Every_control_bears_touches_without_its_parts()
    {
        using var stage = new Stage(1280, 800, draw: false);
        Dispatcher.Instance!.Ensure();
        var errors = new List<string>();
        Log.Written += Note;
        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        // The types come from the assemblies of Control and Slider, so a new public control is
        // tested without being listed here. BaseInterface is left out because it already is the
        // root.
        var types = new[] { typeof(Control), typeof(Slider) }.SelectMany(one => one.Assembly.GetTypes())
            .Where(type => type is { IsPublic: true, IsAbstract: false } && type.IsSubclassOf(typeof(Control)) && type != typeof(BaseInterface)).ToList();
        // Without this, a filter that finds nothing would let the test pass with an empty loop.
        Assert.True(types.Count > 30);
        foreach (var type in types)
        {
            var control = (Control)new SceneObject(type.Name, root).Add(type);
            (control.DesignSize, control.MouseControl) = (new(200, 200), true);
            if (control is SpriteBase sprite)
                sprite.SetTexture("Textures/Interface", "nothing");
            if (control is SpriteText text)
                (text.Text, text.Font) = ("%%LOST%%", new(null));
            (control as SpriteText)?.Init();
            // The control is 200 by 200 in the middle of the stage, where the touches go. It is
            // destroyed at the end of its turn, so the next one isn't covered by it.
            stage.Step(2);
            stage.Click(640, 400);
            stage.Drag(new(640, 400), new(680, 430), 0.1);
            stage.Wheel(2);
            stage.Step(2);
            if (control is SpriteText shown)
                Assert.Equal("LOST", shown.Text);
            control.SceneObject.Destroy();
        }

        // Delegates are equal when target and method are, so this takes off the handler added
        // above.
        Log.Written -= Note;
        Assert.Empty(stage.Failures);
        // Sorted, because the order of the types decides which line comes first. A second line for
        // the same missing part would fail here.
        Assert.Equal(["There is no texture Textures/Interface/nothing", "There is no translation of LOST in main"], errors.Order());

        void Note(LogLevel level, string line, string stack)
        {
            if (level == LogLevel.Error)
                errors.Add(line);
        }
    }
}
