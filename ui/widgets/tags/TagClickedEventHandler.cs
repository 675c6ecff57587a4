/*
 * Carries a tapped tag; index follows creation order, not screen order.
 */
namespace Ostrel;

public delegate void TagClickedEventHandler(ITagList tagList, int index, string tag);
