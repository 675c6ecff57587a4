using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>A card over our own sky, on a glass as high as its texts.</summary>
public abstract class SharingSkyCard : BaseSharing
{
    /// <summary>Pixels that the content needs below title, place and time.</summary>
    protected float ContentHeight { get; set; }

    /// <summary>It leaves a row less to the content.</summary>
    protected bool HasLongTitle
    {
        get
        {
            AdjustTitle(Title, DefaultFrameSize, ExpectedTitleHeight);
            return IsLongText(Title, ExpectedTitleHeight / 2f);
        }
    }

    protected override void Arrange()
    {
        AdjustTitle(Title, DefaultFrameSize, ExpectedTitleHeight);
        Title.BorderMax = Title.BorderMax with { Y = Title.BorderMin.Y };
        var top = Title.BorderMin.Y + Title.DesignSize.Y + Offset;
        TopBarControl.BorderMax = TopBarControl.BorderMax with { Y = top };
        top += TopBarHeight + (2 * Offset);
        Content.BorderMax = Content.BorderMax with { Y = top };
        var height = (int)(top + ContentHeight + Content.BorderMin.Y);
        GlassControl.DesignSize = new(0, height);
        Glass.Fit(new(DefaultFrameSize, height), false);
    }

    /// <summary>The picture is taken once, so it waits for the icons, which may be read for the first time.</summary>
    protected void BeReadyWith(params SharingRows[] lists)
    {
        if (lists.Any(static it => it.IsWaiting))
            Run(Wait());
        else
            OnControlIsReady();

        IEnumerator Wait()
        {
            while (lists.Any(static it => it.IsWaiting))
                yield return null;
            OnControlIsReady();
        }
    }

    /// <summary>What is empty says so.</summary>
    protected void ShowMessage(SpriteText text, string message)
    {
        (text.Text, text.BorderMax) = (message, new(0, ContentHeight));
        ContentHeight += text.DesignSize.Y;
        text.SceneObject.Active = true;
    }
}
