using System.Globalization;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>A text whose links are numbers, and tell which of them was touched.</summary>
public class IndexedHrefText : SpriteText
{
    public IndexedHrefEventHandler? IndexedHrefClicked { get; set; }
    public IndexedHrefEventHandler? IndexedHrefLongPressed { get; set; }
    public IndexedHrefEventHandler? IndexedHrefDowned { get; set; }

    public override void HrefClicked(OpenHrefEventsArg args)
    {
        base.HrefClicked(args);
        Raise(IndexedHrefClicked, args);
    }

    public override void HrefPressed(OpenHrefEventsArg args)
    {
        base.HrefPressed(args);
        Raise(IndexedHrefLongPressed, args);
        FeedbackController.Feedback(FeedbackSources.TimeLongPress);
    }

    public override void HrefDowned(OpenHrefEventsArg args)
    {
        base.HrefDowned(args);
        Raise(IndexedHrefDowned, args);

        // A long press that follows vibrates without delay.
        FeedbackEngine.Prepare();
    }

    private void Raise(IndexedHrefEventHandler? handler, OpenHrefEventsArg args)
    {
        if (int.TryParse(args.Href, NumberStyles.Integer, CultureInfo.InvariantCulture, out var index))
            handler?.Invoke(this, index);
    }
}
