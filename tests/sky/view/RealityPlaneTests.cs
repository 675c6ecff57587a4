/*
 * Checks how a camera's picture fills the screen, which angle the sky takes from it, and how
 * RealityPlane opens, reports, captures and gives up. The arithmetic of CoveringPicture and
 * CameraFeedFactory is tested alone; the other tests need a Stage first, then MakePlane.
 * FakeCameraFeed is steered by hand from the test, while Webcam makes its own textures some frames
 * after Play. Stepping the Stage is what lets the plane read a feed's next picture.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.Orvid;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A camera's picture behind the sky, with made pictures in place of a camera.</summary>
public sealed class RealityPlaneTests
{
    /// <summary>
    /// The picture is cut to the shape of the screen, and the field is that of the longer side
    /// still seen. In the first row 720 * 1280 / 800 = 1152 of 1280 columns remain, and 2 *
    /// atan(tan(30°) * 1152 / 1280) is 54.9 degrees. In the second the height is the longer side,
    /// so 720 / 1280 gives 36.0.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1280, 800, 1152, 720, 54.9)]
    [InlineData(1280, 720, 500, 900, 400, 720, 36.0)]
    [InlineData(1920, 1080, 2048, 1536, 1440, 1080, 46.8)]
    [InlineData(720, 1280, 500, 900, 711, 1280, 60)]
    public void It_covers_the_screen_and_the_sky_takes_its_angle(int width, int height, int screenWidth, int screenHeight, int seenWidth, int seenHeight,
        float field)
    {
        var picture = new CoveringPicture(width, height, screenWidth, screenHeight);
        Assert.Equal((seenWidth, seenHeight), picture.Seen);
        Assert.Equal(field, picture.FieldOfView(60, Math.Max(width, height)), 0.1f);
        // The two methods undo each other as long as both get the same side length.
        Assert.Equal(60, picture.CameraFieldOfView(picture.FieldOfView(60, width), width), 0.01f);
    }

    [Fact]
    public void A_camera_is_asked_for_a_size_that_it_has()
    {
        Assert.Equal((640, 480), CameraFeedFactory.NearestSize([new(320, 240, 30), new(640, 480, 30)], (1280, 720)));
        // An exact match wins over a larger size.
        Assert.Equal((1280, 720), CameraFeedFactory.NearestSize([new(1280, 720, 30), new(1280, 960, 30)], (1280, 720)));
        // Without a list of sizes the wish itself comes back.
        Assert.Equal((1280, 720), CameraFeedFactory.NearestSize([], (1280, 720)));
    }

    /// <summary>
    /// The way back in numbers: 2 * atan(tan(34°) * 1280 / 1152) is 73.7 degrees.
    /// </summary>
    [Fact]
    public void A_sky_fitted_by_hand_tells_what_the_camera_sees() =>
        Assert.Equal(73.7f, new CoveringPicture(1280, 720, 1280, 800).CameraFieldOfView(68, 1280), 0.1f);

    [Fact]
    public void It_opens_once_tells_of_its_first_picture_and_gives_up_on_a_silent_camera()
    {
        using var stage = new Stage(640, 400, draw: false);
        var (plane, feed, told) = (MakePlane(), new FakeCameraFeed(), new List<string>());
        using var texture = new Texture(64, 36, PixelFormat.Rgba8);
        plane.RealityChanged += opened => told.Add(opened ? "open" : "closed");
        plane.RealityImageStarted += () => told.Add("picture");
        plane.ErrorOccured += error => told.Add(error.ToString());

        plane.Open(feed);
        // Open has opened the plane already; setting Opened again must not tell "open" a second
        // time.
        plane.Opened = true;
        (feed.Texture, feed.DidUpdateThisFrame) = (texture, true);
        stage.Step(3);
        Assert.True(feed.IsPlaying);
        Assert.Equal(["open", "picture"], told);

        // The texture stays, but no frame is new: that alone counts as silence.
        feed.DidUpdateThisFrame = false;
        stage.Step(frames: 7, seconds: 1);
        Assert.False(feed.IsPlaying);
        Assert.Equal(["open", "picture", "closed", "CameraUnavailable"], told);

        feed.CanPlay = false;
        // A feed that can't play is refused within Open, so the error is told without a step.
        plane.Open(feed);
        Assert.False(plane.Opened);
        Assert.Equal("CameraUnavailable", told[^1]);
    }

    [Fact]
    public void Who_takes_a_picture_gets_what_the_screen_shows_in_the_cameras_own_pixels()
    {
        using var stage = new Stage(640, 400);
        var (plane, feed) = (MakePlane(), new FakeCameraFeed());
        using var texture = new Texture(64, 36, PixelFormat.Rgba8);
        texture.Pixels().Fill(255);
        // 18 of 36 rows at four bytes a pixel turn black, so the edge lies at half the height,
        // between the samples at 0.4 and 0.6 below.
        texture.Pixels()[..(64 * 4 * 18)].Fill(0);
        texture.Upload();
        (feed.Texture, feed.DidUpdateThisFrame) = (texture, true);
        var (answers, picture) = (0, (Texture?)null);
        void Take(Texture? taken) => (answers, picture) = (answers + 1, taken);

        // With no camera open the answer is null, and it comes before CaptureImage returns.
        plane.CaptureImage(true, true, Take);
        Assert.Equal((1, null), (answers, picture));

        plane.Open(feed, [new(1280, 720, 30), new(1920, 1080, 30)]);
        stage.Step();
        plane.CaptureImage(true, true, Take);
        stage.StepUntil(() => answers == 2);
        using (picture)
        {
            // The capture uses the larger size on offer: 1080 rows, and 1080 * 640 / 400 = 1728
            // columns that the screen shows. Afterwards the feed is asked for 1280 by 720 again.
            Assert.Equal((1728, 1080), (picture!.Width, picture.Height));
            Assert.Equal((0, 1), (picture.Sample(new(0.5f, 0.4f)).G, picture.Sample(new(0.5f, 0.6f)).G));
        }
        Assert.Equal((1280, 720), feed.RequestedResolution);

        // A camera that sends nothing more keeps nobody waiting.
        feed.DidUpdateThisFrame = false;
        plane.CaptureImage(true, true, Take);
        Assert.True(stage.StepUntil(() => answers == 3, 8));
        Assert.Null(picture);
    }

    [Fact]
    public void Until_a_picture_comes_there_is_none_and_each_covers_the_screen()
    {
        using var stage = new Stage(640, 400);
        var (plane, feed) = (MakePlane(), new Webcam());
        Show(() => plane.Open(feed, [new(1280, 720, 30), new(1920, 1080, 30)]));
        Show(() => feed.RequestedResolution = (640, 480));
        Show(() => plane.SetHighestResolutionCameraConfiguration());

        // The window is minimised, and comes back.
        stage.Pause(true);
        stage.Step();
        Show(() => stage.Pause(false));
        plane.Opened = false;
        Show(() => plane.Open(feed));

        void Show(Action change)
        {
            change();
            // After Play, Webcam brings its picture at the fourth frame, so eight leave room for
            // it. Red must be missing in each of them; full green is demanded of the last alone.
            for (var i = 0; i < 8; i++)
            {
                stage.Step();
                using var picture = stage.Picture();
                foreach (var x in (ReadOnlySpan<float>)[0.01f, 0.5f, 0.99f])
                {
                    var shown = picture.Sample(new(x, 0.5f));
                    Assert.Equal(0, shown.R, 0.01f);
                    if (i == 7)
                        Assert.Equal(1, shown.G, 0.01f);
                }
            }

            Assert.Empty(stage.Failures);
        }
    }

    [Fact]
    public void A_photo_drawn_anew_counts_as_an_open_picture()
    {
        using var stage = new Stage(640, 400, draw: false);
        // The state isn't handed a plane, so one stands among the services before the state is
        // made.
        ServiceInitializer.RegisterInstance(MakePlane());
        var (state, told) = (new RealityPlaneState(), new List<bool>());
        state.RealityChanged += told.Add;
        (state.Effects, state.Effects) = (true, true);
        Assert.True(state.Opened);
        state.Effects = false;
        // Effects was set to true twice, yet one opening is told.
        Assert.Equal([true, false], told);
    }

    /// <summary>
    /// Its callers have each made their Stage before.
    /// </summary>
    private static RealityPlane MakePlane()
    {
        Dispatcher.Instance!.Ensure();
        return new SceneObject("RealityPlane").Add<RealityPlane>();
    }

    /// <summary>Its textures live as a real one's do: none before the first picture, and the old one ends with the next size.</summary>
    private sealed class Webcam : ICameraFeed
    {
        private const int FramesToPicture = 3;

        /// <summary>
        /// _seen starts at no real frame, so that the first question counts.
        /// </summary>
        private int _frames, _seen = -1;
        private bool _isPlaying, _hasCome;

        public Texture? Texture { get; private set; }
        public int VideoRotationAngle => 0;
        public bool VideoVerticallyMirrored => false;
        public (int Width, int Height) RequestedResolution { get; set; }
        public float RequestedFPS { get; set; }

        public bool DidUpdateThisFrame
        {
            // Asking is what moves this camera on, but once a frame: repeated questions in one
            // frame don't count again. When the size differs from the requested one, or there is
            // no texture yet, a new texture is made here and the old one disposed of, so a reader
            // must fetch Texture again after asking.
            get
            {
                if (_seen != Clock.Frame)
                    (_seen, _hasCome) = (Clock.Frame, _isPlaying && ++_frames > FramesToPicture);
                if (!_hasCome || (Texture?.Width, Texture?.Height) == RequestedResolution)
                    return _hasCome;
                Texture?.Dispose();
                Texture = new(RequestedResolution.Width, RequestedResolution.Height, PixelFormat.Rgba8);
                // In little-endian order the bytes are 00 FF 00 FF: opaque green without red.
                System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(Texture.Pixels()).Fill(0xFF00FF00);
                Texture.Upload();
                return true;
            }
        }

        public bool Play()
        {
            // Starts the count of frames anew, also if it was playing already.
            Stop();
            return _isPlaying = true;
        }

        public void Stop()
        {
            Texture?.Dispose();
            (Texture, _frames, _isPlaying) = (null, 0, false);
        }
    }
}
