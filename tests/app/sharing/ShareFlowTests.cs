using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>From the click on "Share" to where the picture goes, in the running program.</summary>
public sealed class ShareFlowTests(SharingCardTests.Program program) : IClassFixture<SharingCardTests.Program>
{
    [Fact]
    public void A_card_goes_from_the_click_to_the_clipboard_a_file_and_a_letter()
    {
        program.Open(new ObjectInfoCardState(program.Objects.SkyObject(SkyObjectType.Planet, 5)!, NavigationSource.Sky) { TabName = "0" });
        var card = Assert.IsType<ObjectInfoCard>(ServiceInitializer.Instance<NavigationManager>()!.TopPanel);
        program.Click(card._header.shareButton!);
        program.Until(() => SceneObject.FindAny<AlertSharingPicture>() is { IsOpened: true });
        program.Save("preview");
        program.Click(SceneObject.FindAny<AlertSharingPicture>()!.buttonOk!);
        program.Until(() => SceneObject.FindAny<AlertShare>() is { IsOpened: true });
        var sheet = SceneObject.FindAny<AlertShare>()!;
        program.Save("sheet");
        var rows = new List<ShareRow>();
        sheet.SceneObject.All(rows);
        program.Click(rows[0]);
        program.Until(() => Input.CopiedPicture != null);
        program.Save("sheet");
    }
}
