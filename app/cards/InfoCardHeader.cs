using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Whether the bare eye, binoculars and a telescope show it at a Julian date.</summary>
public delegate (bool Eye, bool Binoculars, bool Telescope) GetVisibilityDelegate(double jd);

/// <summary>The top of an info card: kind, name and comment, what is needed to see it at the shown moment, and the share button.</summary>
public sealed class InfoCardHeader : Control
{
    public ITimeProvider? timeProvider { get; set; }
    public Button? shareButton { get; set; }
    public Control? iconContainer { get; set; }
    public SpriteBase? eyeIcon { get; set; }
    public SpriteBase? binocularIcon { get; set; }
    public SpriteBase? telescopeIcon { get; set; }
    public SpriteText? titleText { get; set; }
    public SpriteText? commentText { get; set; }

    /// <summary>The top borders of name and comment, with one line of name (big, small) and with two (small, big).</summary>
    public float titleBigBorder { get; set; }
    public float titleSmallBorder { get; set; }
    public float commentBigBorder { get; set; }
    public float commentSmallBorder { get; set; }

    public Action<Button>? ShareClicked { get; set; }
    public GetVisibilityDelegate? GetVisibility { get; set; }

    public string Title { set => throw new NotImplementedException(); }
    public string Comment { set => throw new NotImplementedException(); }
    public Template? IconTemplate { set => throw new NotImplementedException(); }
    public (bool Eye, bool Binoculars, bool Telescope) Visibility { set => throw new NotImplementedException(); }

    public void Init(IObjectInfoProvider infoProvider, SkyParams param) => throw new NotImplementedException();
    public void Init(IEventInfoProvider infoProvider, SkyParams param) => throw new NotImplementedException();

    /// <param name="iconType">The name of the kind.</param>
    public void Init(string title, string comment, string iconType, (bool Eye, bool Binoculars, bool Telescope) visibility) => throw new NotImplementedException();
}
