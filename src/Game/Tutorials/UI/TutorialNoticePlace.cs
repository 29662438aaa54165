namespace Game.Tutorials.UI;

public enum TutorialNoticePlace
{
    Bottom = 0,
    Center = 1,
    Top = 2,
}
