/*
 * Carries a tap on the more button, with its list.
 */
namespace Ostrel;

public delegate void MoreClickedEventHandler(ITagList tagList);
