using Xunit;

namespace Ostrel.Tests;

/// <summary>Every scene that the list names: opened from it, tried and closed as a newcomer would.</summary>
public sealed class SceneListTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly List<string> _errors = [];

    public SceneListTests()
    {
        Log.Written += Keep;
        Scenes.Load("Scenes");
        _stage.Step(5);
    }

    public void Dispose()
    {
        Log.Written -= Keep;
        _stage.Dispose();
    }

    [Fact]
    public void Each_scene_opens_answers_and_leaves_nothing_behind()
    {
        var list = SceneObject.FindAny<SceneList>()!;
        var folder = Directory.CreateDirectory(Path.Combine(Folders.BuiltContent, "..", "scenes")).FullName;
        var scenes = Scenes.Loaded.Count;
        var faults = new List<string>();
        foreach (var name in SceneList.Names)
        {
            Click(list.Button(name));
            if (!_stage.StepUntil(() => list.Open?.Name == name || _stage.Failures.Count > 0))
                faults.Add($"{name} doesn't open");
            _stage.Step(10);
            using (var picture = _stage.Picture())
            {
                File.WriteAllBytes(Path.Combine(folder, name + ".png"), picture.Encode(PictureFormat.Png));
                if (!HasContent(picture))
                    faults.Add($"{name} shows nothing");
            }

            foreach (var button in SceneObject.FindAny<SampleRoom>()?.Buttons.ToArray() ?? [])
                Click(button.SceneObject);
            _stage.Press(Key.Escape);
            if (!_stage.StepUntil(() => list.Button(name).ActiveInHierarchy))
                faults.Add($"{name} doesn't close");
            if (Scenes.Loaded.Count != scenes)
                faults.Add($"{name} leaves a scene");
            faults.AddRange(_stage.TakeFailures().Concat(_errors).Select(fault => $"{name}: {fault}"));
            _errors.Clear();
        }

        Assert.Empty(faults);
    }

    private void Click(SceneObject button)
    {
        _stage.Step(2);
        var control = button.Get<Control>()!;
        var middle = control.ScreenMiddle;
        _stage.Click(middle.X, middle.Y);
    }

    private static bool HasContent(Texture picture)
    {
        var first = picture.Pixels()[..3];
        for (var i = 0; i < picture.Width * picture.Height; i++)
            if (!picture.Pixels().Slice(i * 4, 3).SequenceEqual(first))
                return true;
        return false;
    }

    private void Keep(LogLevel level, string text, string stack)
    {
        if (level == LogLevel.Error)
            _errors.Add(text);
    }
}
