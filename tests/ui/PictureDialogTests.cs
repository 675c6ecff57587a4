using Xunit;

namespace Ostrel.Tests;

public sealed class PictureDialogTests : IDisposable
{
    private readonly Stage _stage = new(draw: true) { SkipsPictures = true };
    private readonly AlertManager _manager;

    public PictureDialogTests()
    {
        Dispatcher.Instance!.Ensure();
        _ = Orientation.Instance;
        _manager = BaseInterface.Create<BaseInterface>().SceneObject.AddFilling<Control>("dialogs").SceneObject.Add<AlertManager>();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_same_picture_comes_each_time_and_moves_to_the_top_of_a_narrow_window()
    {
        var path = Path.Combine(Folders.Persistent, "picture.png");
        using (var picture = new Texture(40, 20, PixelFormat.Rgb8))
        {
            picture.Pixels().Fill(200);
            File.WriteAllBytes(path, picture.Encode(PictureFormat.Png));
        }

        for (var time = 0; time < 2; time++)
        {
            Assert.True(_manager.ShowImageAlert("x", "Share this picture?", "It shows the sky of tonight, with all that one can see in it.", path, "Share",
                "Cancel", null));
            Assert.True(_stage.StepUntil(() => _manager.Image!.ImageTexture != null));
            _stage.Step(30);
            if (time == 1)
                break;
            _manager.OnBackButtonPressed();
            _stage.Step(30);
            Assert.Null(_manager.Image!.ImageTexture);
        }

        Save("dialog-wide");
        var (box, shown) = (_manager.Image!.BoxControl!, _manager.Image.Picture!);
        Assert.Equal(2, box.PixelSize.X / box.PixelSize.Y);
        Assert.True(shown.PixelPosition.X < box.PixelPosition.X);
        _stage.Resize(500, 900);
        _stage.Step(10);
        Save("dialog-narrow");
        Assert.Equal((true, box.PixelPosition.X), (shown.PixelPosition.Y > box.PixelPosition.Y, shown.PixelPosition.X));
        Assert.InRange(box.PixelSize.Y, box.PixelSize.X, 800);

        // One that loads when the dialog closes belongs to nobody.
        _manager.OnBackButtonPressed();
        _stage.Step(30);
        var living = Texture.Living;
        _manager.ShowImageAlert("x", null, "Text", path, null);
        _stage.Step();
        _manager.Image.CloseImmediately();
        _stage.Step(60);
        Assert.False(_manager.IsAnyOpened());

        // It may still be on its way.
        Assert.True(_stage.StepUntil(() => Texture.Living == living));
    }

    [Fact]
    public void A_voice_dialog_follows_its_state_and_closes_at_the_end()
    {
        var (state, answers) = (RecognitionState.Listen, new List<string>());
        var dialog = (SpeechRecognitionAlert)_manager.ShowCustomAlert("voice", "Templates/Interface/Alerts/SpeechRecognitionAlert", answers.Add)!;
        dialog.ChangeRecognitionState = () => state;
        _stage.Step(30);
        Save("dialog-voice");
        Assert.Equal((true, false), (dialog.VoiceImage!.SceneObject.Active, dialog.OkButton!.SceneObject.Active));
        state = RecognitionState.Error;
        _stage.Step(2);
        Assert.Equal((false, true), (dialog.VoiceImage.SceneObject.Active, dialog.OkButton.SceneObject.Active));
        state = RecognitionState.Finishing;
        _stage.Step(30);
        Assert.Equal([Alert.ButtonOk], answers);
        Assert.False(_manager.IsAnyOpened());
    }

    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
