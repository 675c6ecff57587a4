/*
 * Checks which file a MediaPicture asks for, when it gives textures back, and how parsed Markdown
 * blocks get their controls and spaces. The picture asks the Pictures provider, which holds
 * requests in Waiting until a test calls Answer, so a test decides when and in which order files
 * arrive. Fade then lets the change on screen finish, and GivenBack shows which textures were
 * returned. Files are named after their width, which is how the tests tell them apart.
 */
using System.Numerics;
using Ostrel.Interface.Blocks;
using Ostrel.Interface.Media;
using Ostrel.Markdown;
using Ostrel.Service.Media;
using Xunit;

namespace Ostrel.Tests;

public sealed class MediaPictureTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly Pictures _pictures = new();
    private readonly SceneObject _root = new("root");
    private readonly Control _place;
    private readonly MediaPicture _picture;

    public MediaPictureTests()
    {
        _root.Add<BaseInterface>();
        // The size decides which file fits: for 100 by 60 the smallest square file that fills it
        // is 120, and after growing to 250 by 150 it is 300.
        _place = new SceneObject("place", _root).Add<Control>(place => place.DesignSize = new(100, 60));
        _picture = _place.SceneObject.AddMediaPicture("picture");
        _stage.Step();
        _stage.Step();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_small_file_comes_first_and_a_larger_one_when_it_grows()
    {
        _picture.Initialize(Item("m", 40, 120, 300), _pictures);
        _pictures.Answer("40");
        Fade();
        _pictures.Answer("120");
        Fade();
        // The small texture goes back once the larger one has replaced it, and the larger one is
        // still held.
        Assert.Equal(["40"], _pictures.GivenBack);
        _place.DesignSize = new(250, 150);
        Fade();
        _pictures.Answer("300");
        Fade();
        Assert.Equal(["40", "120"], _pictures.GivenBack);
        _picture.SceneObject.Destroy();
        Assert.Equal(["40", "120", "300"], _pictures.GivenBack);
    }

    [Fact]
    public void Let_go_it_holds_nothing_until_it_is_brought_back()
    {
        // A small file and the one that fits are the same here.
        _picture.Initialize(Item("m", 120), _pictures);
        Answer();
        Answer();
        _picture.LetGo();
        // A new size would be a reason to look for a fitting file again, but a picture that was
        // let go must not ask.
        _place.DesignSize = new(90, 50);
        Fade();
        Assert.Equal(["120", "120"], _pictures.GivenBack);
        Assert.Empty(_pictures.Waiting);

        _picture.BringBack();
        Answer();
        Assert.Equal(2, _pictures.GivenBack.Count);

        // One that is on its way comes in vain.
        _picture.LetGo();
        Answer();
        // Two came back at the first letting go. The other two are the one shown since BringBack
        // and the one that arrived after the second LetGo.
        Assert.Equal(4, _pictures.GivenBack.Count);
        Assert.Empty(_pictures.Waiting);

        void Answer()
        {
            _pictures.Answer("120");
            Fade();
        }
    }

    [Fact]
    public void An_answer_belongs_to_its_request()
    {
        _picture.Initialize(Item("old", 40), _pictures);
        _picture.Initialize(Item("new", 50), _pictures);
        // The failed answer for the old item comes after the new one was set and must not disturb
        // it. The new item then needs two answers, because its single file serves as both the
        // small and the fitting one.
        _pictures.Answer("40", works: false);
        _pictures.Answer("50");
        Fade();
        _pictures.Answer("50");
        Fade();
        Assert.Empty(_pictures.Waiting);

        // One without files doesn't keep the next one waiting.
        _picture.Initialize(new("none", new ImageContent("en", "x/", null)), _pictures);
        _picture.Initialize(Item("next", 60), _pictures);
        Assert.Equal(["60"], _pictures.Waiting.Select(request => request.File.FileName));
    }

    [Theory]
    [InlineData(150, 150, 200)]
    [InlineData(500, 500, 400)]
    [InlineData(0, 0, 100)]
    [InlineData(float.PositiveInfinity, 1, 100)]
    public void The_smallest_file_that_fills_the_view_is_taken(float width, float height, int expected)
    {
        // The files are out of order on purpose of the check: the choice must go by size, not by
        // place. Nothing fills 500 by 500, so the largest is taken; a view of no size or of
        // infinite width gets the smallest.
        MediaFile[] files = [File(400, 300), File(100, 100), File(200, 200)];
        Assert.Equal(expected, LoaderHelper.GetClosestMediaFile(new("m", new ImageContent("en", "x/", files)), new Vector2(width, height), false)!.Width);
    }

    [Fact]
    public void Every_block_of_a_text_has_its_control()
    {
        var spacing = new BlockSpacing(AroundList: 12, InList: 4, BetweenHeaderAndText: 6, BeforeH2: 20, BeforeH3: 16, AroundPictures: false);
        IBlock? previous = null;
        var spaces = new List<float>();
        foreach (var block in MarkdownParser.Parse("A [link](x)\n\n## Two\n\nText\n\n- one\n3. three\n\n### Three\n\n- four\n\n---\n\nEnd"))
        {
            spaces.Add(spacing.Above(block, previous));
            previous = block;
            // The template is found by a path made of the prefix for the card type and the name
            // that belongs to the block.
            var control = TemplateParts.Create<InfoBlock>(BlockProvider.TemplatePrefix(BlockProvider.TemplateType.InfoCard) + "/"
                + BlockProvider.TemplateName(block), _root)!;
            control.TopSpace = 10;
            control.Init(block);
            control.UpdateSize(300, 300);
            // The height includes the 10 points of TopSpace, so a separator may have no more than
            // that, while other blocks need at least 16 of their own.
            Assert.InRange(control.Height, block is Markdown.SeparatorBlock ? 10 : 26, 45);
            // Parsed blocks and controls share this type name, hence the qualified names. The
            // number written in the text is kept, although the item is the first of its kind.
            if (block is Markdown.OrderedListBlock)
                Assert.Equal("3.", ((Ostrel.Interface.Blocks.OrderedListBlock)control).Number!.Text);
        }
        // A heading's own space wins over that around a list: H3 after a list gets 16, not 12. A
        // list right after a heading gets 12, not 6, a list after a list just 4, and the text
        // after the separator nothing.
        Assert.Equal([0, 20, 6, 12, 4, 16, 12, 12, 0], spaces);
    }

    /// <summary>
    /// Textures are replaced over several steps, so the old one is looked for in GivenBack only
    /// after these.
    /// </summary>
    private void Fade() => _stage.Step(60);

    private static MediaItem<ImageContent> Item(string id, params int[] widths) =>
        new(id, new ImageContent("en", "x/", [.. widths.Select(width => File(width, width))]));

    private static MediaFile File(int width, int height) => new("m", width.ToString(), "\"e\"", width, height, 1, "image/png");

    /// <summary>Answers when it is told to.</summary>
    private sealed class Pictures : IMediaDataProvider
    {
        /// <summary>
        /// Remembers the file behind each texture handed out, since Unload gets just the texture.
        /// </summary>
        private readonly Dictionary<Texture, string> _names = [];

        public List<(MediaFile File, LoadingArgs Args)> Waiting { get; } = [];
        public List<string> GivenBack { get; } = [];
        public int ExpiredDaysLimit => 30;
        public string DataFolderPath => "";
        public int SimultaneousLoadsCount => 10;

        public void Answer(string name, bool works = true)
        {
            // Takes the oldest request for this name. With no match Find gives an empty tuple, and
            // the test ends here instead of answering nothing.
            var request = Waiting.Find(it => it.File.FileName == name);
            Assert.NotNull(request.Args);
            // The request leaves the list before its completion runs, so what the completion asks
            // for in turn is what remains waiting.
            Waiting.Remove(request);
            var texture = works ? new Texture(request.File.Width, request.File.Height, PixelFormat.Rgba8) : null;
            if (texture != null)
                _names[texture] = name;
            request.Args.Completion!(request.File, texture);
        }

        public void ClearOldData() { }
        public void LoadTexture(MediaFile media, string sourceUrl, LoadingArgs loadingArgs) => Waiting.Add((media, loadingArgs));
        public void LoadTexture(MediaFile media, string sourceUrl, bool local, LoadingArgs loadingArgs) => Waiting.Add((media, loadingArgs));
        public bool CanFastLoad(MediaFile media, string sourceUrl) => false;

        /// <summary>
        /// Giving back null is allowed and not recorded. A texture that Answer has not made would
        /// fail at the lookup.
        /// </summary>
        public void Unload(Texture? texture)
        {
            if (texture == null)
                return;
            GivenBack.Add(_names[texture]);
            texture.Dispose();
        }
    }
}
