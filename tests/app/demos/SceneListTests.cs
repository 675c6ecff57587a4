using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Every scene that the list names: opened from it, tried and closed as a newcomer would.</summary>
public sealed class SceneListTests : IDisposable
{
    private const string Fragile = "Transition";

    // Samples of dialogs tell their results this way.
    private static readonly string[] _wantedErrors = ["Result", "No Notification events!"];

    private static readonly FieldInfo[] _statics = [.. AppDomain.CurrentDomain.GetAssemblies()
        .Where(part =>
            part.GetName().Name is { } name && name.StartsWith("Tavoro.", StringComparison.Ordinal) && !name.EndsWith("Tests", StringComparison.Ordinal))
        .SelectMany(part => part.GetTypes()).Where(type => !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute)))
        .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(field => !field.IsLiteral && !field.FieldType.IsValueType)];

    private static bool _fails;

    private readonly Stage _stage = new() { SkipsPictures = true };
    private readonly LogLines _log = new();
    private readonly SceneList _list;
    private readonly List<string> _faults = [];
    private int _errors;

    public SceneListTests()
    {
        Scenes.Load("Scenes");
        _stage.Step(5);
        _list = SceneObject.FindAny<SceneList>()!;
    }

    public void Dispose()
    {
        _fails = false;
        _log.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void Each_scene_opens_answers_and_leaves_nothing_behind()
    {
        var folder = Directory.CreateDirectory(Path.Combine(Folders.BuiltContent, "..", "scenes")).FullName;

        var before = Living();
        foreach (var name in SceneList.Names)
        {
            Open(name);
            Look(name, "day");
            ShowNight(true);
            _stage.Resize(500, 900);
            Settle();
            // What one camera draws for another one's picture is in the next.
            _stage.Picture().Dispose();
            Look(name, "night");
            ShowNight(false);
            _stage.Resize(1280, 800);
            Settle();
            foreach (var button in SceneObject.FindAny<SampleRoom>()?.Buttons.OfType<ButtonDisabled>().ToArray() ?? [])
            {
                if (!button.Enabled)
                    continue;
                Uncover(button, name);
                Click(button);
                Settle();
            }

            Close(name);

            // Some things come with the first scene that wants them, and stay for the next. What grows each time is lost.
            var now = Living();
            for (var i = 0; i < 10 && Grown(before, now).Any(); i++)
            {
                Open(name);
                Close(name);
                (before, now) = (now, Living());
            }

            _faults.AddRange(Grown(before, now).Select(what => $"{name} leaves more and more behind: {what}"));
            before = now;
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));

        static IEnumerable<string> Grown(Dictionary<string, int> before, Dictionary<string, int> now) =>
            now.Where(it => it.Value > before.GetValueOrDefault(it.Key)).Select(it => $"{it.Key} {it.Value}");

        void Look(string name, string time)
        {
            // The sky turns to what a scene is about.
            _stage.Step(10, 0.25);
            LetRead();
            using var picture = _stage.Picture();
            File.WriteAllBytes(Path.Combine(folder, $"{name}-{time}.png"), picture.Encode(PictureFormat.Png, isQuick: true));
            if (!HasContent(picture))
                _faults.Add($"{name} shows nothing by {time}");
        }
    }

    [Fact]
    public void A_scene_that_fails_costs_one_line_and_the_list_is_back()
    {
        _fails = true;
        Choose(Fragile);
        Assert.True(_stage.StepUntil(() => _stage.Failures.Count > 0));
        Assert.True(_stage.StepUntil(() => _list.Button(Fragile).ActiveInHierarchy && _list.Open == null));
        _stage.Step(5);
        Assert.Single(_log.Errors);
        Assert.Single(_stage.TakeFailures());
        _errors = 1;
        _fails = false;
        Open(Fragile);
        Close(Fragile);
        Assert.Empty(_faults);
    }

    /// <summary>Components, services, and who listens to what outlives a scene.</summary>
    private static Dictionary<string, int> Living()
    {
        var all = new List<Component>();
        SceneObject.FindAll(all);

        // The list itself lights up what the keys have reached.
        all.RemoveAll(one => one.SceneObject.Scene.Name == "Scenes");
        var living = all.GroupBy(one => one.GetType().Name).ToDictionary(kind => kind.Key, kind => kind.Count());
        (living["services"], living["textures"], living["targets"]) =
            (ServiceInitializer.ClassInstances.Count, Texture.Living - Resources.Kept<Texture>(), RenderTarget.InUse);
        foreach (var field in _statics)
        {
            if (field.GetValue(null) is not { } value)
                continue;
            var name = $"{field.DeclaringType!.Name}.{field.Name}";
            if (value is Delegate own)
                living[name] = own.GetInvocationList().Length;
            else if (field.FieldType.Namespace?.StartsWith("Ostrel", StringComparison.Ordinal) == true)
                foreach (var part in value.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                    if (part.GetValue(value) is Delegate handlers)
                        living[$"{name}.{part.Name}"] = handlers.GetInvocationList().Length;
        }

        return living;
    }

    private static bool HasContent(Texture picture)
    {
        var first = picture.Pixels()[..3];
        for (var i = 0; i < picture.Width * picture.Height; i++)
            if (!picture.Pixels().Slice(i * 4, 3).SequenceEqual(first))
                return true;
        return false;
    }

    /// <summary>Where there is a sky, its settings decide.</summary>
    private static void ShowNight(bool isNight)
    {
        ServiceInitializer.Instance<ISkySettings>()?.NightMode.Value = isNight;
        Styles.Instance.CurrentModeTag = isNight ? "night_landscape" : "normal_landscape";
    }

    /// <summary>The list is longer than the window.</summary>
    private void Choose(string name)
    {
        var button = _list.Button(name).Get<Button>()!;
        for (var i = 0; i < 10 && !button.IsInFront(); i++)
            _stage.Wheel(-2);
        Click(button);
    }

    private void Open(string name)
    {
        Choose(name);
        if (!_stage.StepUntil(() => _list.Open?.Name == name || _stage.Failures.Count > 0))
            Stop($"{name} doesn't open");
        Settle();
    }

    /// <summary>Escape takes back what is open, one thing after the other, and then leads to the list.</summary>
    private void Close(string name)
    {
        for (var i = 0; i < 5 && _list.Open != null; i++)
        {
            _stage.Press(Key.Escape);
            Settle();
        }

        if (!_stage.StepUntil(() => _list.Button(name).ActiveInHierarchy))
            Stop($"{name} doesn't close");
        _stage.Step(2);
        _faults.AddRange(_stage.TakeFailures().Select(fault => $"{name}: {fault}"));
        _faults.AddRange(_log.Errors.Skip(_errors).Where(line => !_wantedErrors.Any(line.StartsWith)).Select(line => $"{name}: {line}"));
        _errors = _log.Errors.Count;
    }

    /// <summary>Without the list no other scene would open, and each would be waited for.</summary>
    private void Stop(string fault) => Assert.Fail(string.Join('\n', [.. _faults, .. _stage.TakeFailures(), .. _log.Errors.Skip(_errors), fault]));

    private void Uncover(Button button, string name)
    {
        for (var i = 0; i < 3 && !button.IsInFront(); i++)
        {
            _stage.Press(Key.Escape);
            Settle();
        }

        if (!button.IsInFront())
            _faults.Add($"{name}: {button.SceneObject.Name} can't be reached");
    }

    /// <summary>Until nothing moves any more.</summary>
    private void Settle()
    {
        var frames = 0;
        if (!_stage.StepUntil(() => ++frames > 7 && ServiceInitializer.Instance<NavigationManager>() is not { IsTransitInProgress: true }))
            Stop($"{_list.Open?.Name} never comes to rest");
    }

    /// <summary>Surfaces are read and nights worked out beside the frames. What never comes to an end is seen in the picture.</summary>
    private void LetRead()
    {
        var frames = 0;
        var loaders = new List<LodResourceLoaderObject>();
        SceneObject.FindAll(loaders);
        _stage.StepUntil(() => ++frames > 130 || !(LodResourceLoader.MainLoader.IsProcessingEnqueuedLoads || loaders.Exists(it => it.IsLoading)
            || SceneObject.FindAny<SimpleWaitWheel>() is { SceneObject.ActiveInHierarchy: true }));

        // What has come is faded in.
        if (frames > 1)
            _stage.Step(10, 0.25);
    }

    private void Click(Control button)
    {
        _stage.Step(2);
        _stage.Click(button.ScreenMiddle.X, button.ScreenMiddle.Y);
    }

    /// <summary>Belongs to one of the scenes, and fails when a test wants it.</summary>
    internal static class FragilePart
    {
        [Scene(Fragile)]
        private static IEnumerator Build(Scene scene)
        {
            if (_fails)
                throw new InvalidOperationException("A part is missing");
            yield break;
        }
    }
}
