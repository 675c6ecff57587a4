/*
 * Tests sharing and its helpers: the share sheet, saving to the gallery, names of picture files
 * and the parsing of addresses. The constructor subscribes to both events of Sharing, so _events
 * shows which were raised and in what order. Tests that share step the stage before they look at
 * the outcome.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class SharingTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly List<string> _events = [];

    public SharingTests()
    {
        Dispatcher.Instance!.Ensure();
        Sharing.Instance.SharingActivityFinished += (result, _) => _events.Add($"sheet {result}");
        Sharing.Instance.SharingFinished += (mode, result) => _events.Add($"{mode} {result}");
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("#sky", "https://a.b", "Look #sky https://a.b")]
    [InlineData("", null, "Look")]
    public void The_sheet_gets_one_text_and_its_end_is_told(string tag, string? link, string text)
    {
        var sheet = new Sheet();
        ServiceInitializer.RegisterInstance<IShareSheet>(sheet);
        Sharing.Instance.ShareActivity("Look", "", link, tag, null, "text/plain");
        _stage.Step(2);
        // Empty and null parts leave no blank behind, so "Look" stays alone. Opening the sheet
        // raises no event; both come only after Ended is called.
        Assert.Equal((text, 0), (sheet.Content!.Text, _events.Count));
        sheet.Ended!(SharingResult.UserCancelled);
        _stage.Step(2);
        Assert.Equal(["sheet UserCancelled", "Activity UserCancelled"], _events);
    }

    [Fact]
    public void Who_may_not_save_learns_it_three_times()
    {
        AndroidPermissions.DeniesAll = true;
        Sharing.Instance.SaveImageToGallery("Moon", "", "", "moon.png");
        _stage.Step(3);
        // Taken back before the assertion, so that a failure there can't leave the denial switched
        // on.
        AndroidPermissions.DeniesAll = false;
        Assert.Equal(["sheet Denied", "Activity Denied", "Gallery Denied"], _events);
    }

    [Fact]
    public void Saved_pictures_have_the_names_of_what_they_show()
    {
        // The colon and the slash are left out, not replaced. Saving under the same title again
        // gives "(2)" and keeps the first file, and a title of dots alone falls back to a fixed
        // name.
        Assert.Equal("α Centauri AB.png", Path.GetFileName(PictureFiles.Save("α Centauri: A/B", [1])));
        Assert.Equal("α Centauri AB (2).png", Path.GetFileName(PictureFiles.Save("α Centauri: A/B", [2])));
        Assert.Equal("Tavoro.png", PictureFiles.NameOf("..."));
    }

    /// <summary>
    /// Splitting comes before decoding and uses the first "=" only: "y=a%3Db=c" gives "a=b=c". A
    /// plus sign becomes a blank while %2B becomes a plus. A repeated key joins its values with a
    /// comma, a key without "=" is empty, and a missing one is null.
    /// </summary>
    [Theory]
    [InlineData("https://a.b/c?x=1&y=a%3Db=c&x=2&z", "1,2", "a=b=c", "")]
    [InlineData("x=a+b&y=%2B", "a b", "+", null)]
    public void Queries_are_split_once_and_decoded_once(string address, string x, string y, string? z)
    {
        var query = UriHelper.ParseQueryString(address);
        Assert.Equal((x, y, z), (query["x"], query["y"], query["z"]));
    }

    /// <summary>
    /// Uri by itself would resolve %2E%2E as a step up in the path and turn %41 into A.
    /// </summary>
    [Fact]
    public void An_address_can_be_kept_as_it_was_written() =>
        Assert.Equal("https://a.b/c/%2E%2E/d?e=%41", UriHelper.ForceCanonicalPathAndQuery(new("https://a.b/c/%2E%2E/d?e=%41")).AbsoluteUri);

    /// <summary>
    /// Keeps what Open is handed, so the test can read the content and end the sheet when it
    /// chooses.
    /// </summary>
    private sealed class Sheet : IShareSheet
    {
        public ShareContent? Content { get; private set; }
        public Action<SharingResult>? Ended { get; private set; }
        public string SupportMessage => "";
        public void Open(ShareContent content, Action<SharingResult> ended) => (Content, Ended) = (content, ended);
        public void TellNoMailProgram(string text) { }
    }
}
