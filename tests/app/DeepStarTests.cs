using System.Runtime.CompilerServices;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Stars that only a telescope shows are objects like all others, though no database has them.</summary>
public sealed class DeepStarTests
{
    // In the Swan.
    private const string Star = "TYC 2674-1400-1";
    private const float Ra = 20.01267f, Dec = 32.95f;

    [Fact]
    public void One_that_was_clicked_is_a_favourite_and_a_reminder_after_the_next_start_too()
    {
        List<(string Path, byte[] Bytes)> files;
        using (var stage = Start())
        {
            var viewer = (SkyViewer)SkyCoreBase.Viewer!;
            Assert.True(stage.StepUntil(() =>
            {
                viewer.UniversalFieldOfView = 1;
                viewer.LookAt(SkyUtils.RaDecToWorld(Ra, Dec));

                // Of so many frames one is drawn.
                stage.Step(31);
                return SceneObject.FindAny<DeepStarMesh>()!.Stars.Length > 10;
            }));
            viewer.LookAt(SkyUtils.RaDecToWorld(Ra, Dec));
            stage.Step();
            stage.Click(640, 400);
            stage.Step(20);
            var star = ServiceInitializer.Require<ISelector>().Selection!.SelectedObject!;
            Assert.Equal(Star, Title(star));

            // What its card tells.
            var (info, now) = (ServiceInitializer.Require<ISkyObjectsInfoProvider>(), new AstroDate(2027, 1, 1, 20, 0, 0, AstronomyTimeZoneInfo.Utc));
            Assert.Equal(["8.1", "Cygnus"], ((string[])["VISUAL_MAGNITUDE", "CONSTELLATION"]).Select(key =>
                info.GetValueForKey((star.Type, star.Id), key, now, star, null, null)));

            ServiceInitializer.Require<IFavoritesProvider>().Add(star, null, NavigationSource.Item);
            var place = ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation!;
            var moment = new SkyParams(now.Jd, place, AstronomyTimeZoneInfo.Utc);
            ServiceInitializer.Require<INotificationProvider>().Add(new(Title(star), moment, star, NotificationType.Object_Custom));
            stage.Step(60);
            files = [.. Directory.EnumerateFiles(Folders.PersistentOfUser).Select(static path => (Path.GetFileName(path), File.ReadAllBytes(path)))];
        }

        using (Start(files))
        {
            Assert.Equal([Star], ServiceInitializer.Require<IFavoritesProvider>().SkyObjects.Select(Title));
            Assert.Equal(Star, Title(ServiceInitializer.Require<INotificationProvider>().Notifications.Single().ConnectedObject!));
        }
    }

    [Fact]
    public void Their_catalogue_is_held_only_while_one_looks_that_deep()
    {
        using var stage = Start();
        var viewer = (SkyViewer)SkyCoreBase.Viewer!;
        ZoomIn();
        var catalogue = Catalogue();
        viewer.UniversalFieldOfView = 60;
        stage.Step(50, 0.1);
        Assert.True(IsHeld());
        stage.Step(250, 0.1);
        Assert.False(IsHeld());
        ZoomIn();

        void ZoomIn() => Assert.True(stage.StepUntil(() =>
        {
            viewer.UniversalFieldOfView = 1;
            viewer.LookAt(SkyUtils.RaDecToWorld(Ra, Dec));
            stage.Step(31);
            return SceneObject.FindAny<DeepStarMesh>()!.Stars.Length > 10;
        }));

        bool IsHeld()
        {
            GC.Collect();
            return catalogue.IsAlive;
        }
    }

    // Apart, so that the test itself doesn't hold it.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Catalogue() => new(DeepStarTiles.Shipped);

    private static Stage Start(IEnumerable<(string Path, byte[] Bytes)>? files = null)
    {
        var stage = new Stage { IsBlind = true };
        WallClock.Utc = new(2026, 1, 1, 20, 0, 0, DateTimeKind.Utc);
        foreach (var (path, bytes) in files ?? [])
            File.WriteAllBytes(Path.Combine(Folders.Persistent, path), bytes);
        UsualStart.Load();
        Assert.True(stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        stage.Step(5);
        return stage;
    }

    private static string? Title(SkyObject star) => ServiceInitializer.Require<ISkyObjectsInfoProvider>().GetTitle((star.Type, star.Id));
}
