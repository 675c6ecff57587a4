/*
 * Flies Santa with a figure in a drawn sky and checks that the sparks exist, that something bright
 * is seen, and that the music gives way while he is chosen. The test itself is the ISantaObjects
 * that hands out Santa, and Audio just keeps values, so the volume can be read without any sound.
 * Fly is one frame, and the scene advances through it.
 */
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class SantaTests : ISantaObjects
{
    public Santa? Santa { get; private set; }

    [Fact]
    public void The_figure_flies_with_its_trails_and_is_heard_when_it_is_chosen()
    {
        using var sky = new RunningSky(2460688.347222222, draw: true);
        var audio = new Audio();
        Santa = new();
        ServiceInitializer.RegisterInstance<ISantaObjects>(this);
        ServiceInitializer.RegisterInstance<IAudio>(audio);
        var info = ServiceInitializer.Instance<IInfoState>()!;
        // Gives Santa a position before the figure is made.
        Fly();
        var layer = SceneObject.FindAny<DSOScript>()!.SceneObject;
        var figure = Resources.Load<Template>("Templates/Season/Santa")!.Create(layer,
            root => (root.Get<SantaSceneObject>()!.Viewer, root.Get<SantaSceneObject>()!.InfoState) = (sky.Viewer, info));
        for (var i = 0; i < 120; i++)
            Fly();
        sky.Save("santa");
        Assert.NotNull(SceneObject.FindAny("SantaWorldSpace")!.Find("Sparks"));
        // Looks at 10 by 10 points around the middle, 0.49 to 0.508 across and 0.48 to 0.516 in
        // height; one with enough red will do.
        using (var picture = sky.Stage.Picture())
            Assert.Contains(Enumerable.Range(0, 100), i => picture.Sample(new(0.49f + (0.002f * (i % 10)), 0.48f + (0.004f * (i / 10)))).R > 0.3f);

        // The music gives way to it and comes back, also when its own sound has ended.
        sky.Selected = Santa;
        for (var i = 0; i < 60; i++)
            Fly();
        Assert.Equal(0, audio.Volume, 1e-4f);
        Assert.True(Santa.Boost > 0);
        for (var i = 0; i < 600; i++)
            Fly();
        sky.Selected = null;
        // One frame after the choice ends, the volume must be back exactly, without a tolerance.
        Fly();
        Assert.Equal(0.8f, audio.Volume);
        figure.Destroy();

        void Fly()
        {
            // The order counts: the view turns to where Santa is after his update, which keeps him
            // in the middle, where the picture is sampled.
            Santa.Update(sky.Core.Navigator.Position(sky.Time.Jd), sky.Core.Navigator.LookRotation(sky.Time.Jd), sky.Viewer, info);
            sky.Viewer.LookAt(Santa.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            sky.Viewer.UniversalFieldOfView = 10;
            sky.Stage.Step();
        }
    }

    private sealed class Audio : IAudio
    {
        public Func<bool>? IsSoundsOn { get; set; }
        public Func<bool>? IsMusicOn { get; set; }
        public Func<float>? CustomVolume { get; set; }
        public Func<string?>? GetExternalCatalog { get; set; }
        public Func<string, SoundClip?>? GetExternalAssetBundle { get; set; }
        public Func<string, bool>? SkipSound { get; set; }
        public float Volume { get; set; } = 0.8f;
        public float InterfaceVolume { get; set; }
        public string BackgroundMusicName { get; set; } = "";
        public void SetExternalAudio() { }
        public void PlayOneOfCategory(string category) { }
        public void PlayOneMusicOfCategory(string category) { }
        public void PlayClick() { }
        public void StopMusic() { }
        public void StopSound() { }
    }
}
