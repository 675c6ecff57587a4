/*
 * Checks that ShortcutInitializer holds a shortcut until someone listens and asks, and forgets it
 * on reset.
 */
using Ostrel.Initializer;
using Xunit;

namespace Ostrel.Tests;

public class ShortcutTests
{
    [Fact]
    public void A_shortcut_of_ours_waits_for_who_comes_late()
    {
        using var stage = new Stage(draw: false);
        Dispatcher.Instance!.Ensure();
        var shortcuts = new ShortcutInitializer();
        var seen = new List<string>();

        // Both shortcuts arrive before anyone listens. Only the type that begins with the
        // program's own BundleId is passed on, and the foreign one after it doesn't displace it.
        ExternalActivity.Instance!.Accept(ExternalActivity.Type.Shortcut, $$"""{"type": "{{Versions.BundleId}}.search"}""");
        ExternalActivity.Instance!.Accept(ExternalActivity.Type.Shortcut, """{"type": "org.example.search"}""");
        shortcuts.ShortcutReceived += seen.Add;
        shortcuts.CheckShortcut();
        Assert.Equal([Versions.BundleId + ".search"], seen);

        shortcuts.ResetShortcut();
        shortcuts.CheckShortcut();
        Assert.Single(seen);
    }
}
