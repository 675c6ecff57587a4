/*
 * Drives the gallery scene on a stage from the grid to one picture and back: it waits for rows,
 * clicks a cell, turns the wheel and clicks again. Each step builds on the state that the one
 * before has left, so their order matters. Pictures are written only if the PICTURES variable
 * names a folder.
 */
using Ostrel.Interface.Gallery;
using Xunit;

namespace Ostrel.Tests;

public class GalleryDemoTests
{
    [Fact]
    public void Shipped_pictures_open_from_the_grid()
    {
        using var stage = new Stage(1280, 800) { SkipsPictures = true };
        Scenes.Load("Gallery");
        Assert.True(stage.StepUntil(() => SceneObject.FindAny<GalleryDemoView>() is { Grid.RowCount: > 2 }));
        var view = SceneObject.FindAny<GalleryDemoView>()!;
        stage.Step(2);
        var cell = view.Grid.GetItem(0, 1)!.SceneObject.Children[1].Get<GridMediaPicture>()!;
        Assert.True(stage.StepUntil(() => cell.Scaler.Sprite!.SceneObject.Active, 600));
        stage.Step(60);
        Save("demo-grid");
        Assert.Equal(3, view.Grid.PicsInRow);
        stage.Click(cell.ScreenMiddle.X, cell.ScreenMiddle.Y);
        stage.Step(60);
        Save("demo-picture");
        // The cell is child 1 of row 1, and with three pictures in a row that gives 1 * 3 + 1 = 4.
        Assert.Equal((cell.ImageId, 4), (view.Strip.CurrentPictureID, view.Strip.CenterIndex));
        stage.Wheel(-1);
        stage.Step(60);
        Assert.Equal(5, view.Strip.CenterIndex);
        stage.Click(640, 400);
        stage.Step(2);
        Assert.True(view.Grid.IsRunning && !view.Strip.IsRunning);

        void Save(string name)
        {
            if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
                File.WriteAllBytes(Path.Combine(folder, name + ".png"), stage.Picture().Encode(PictureFormat.Png));
        }
    }
}
