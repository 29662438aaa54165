namespace Editor.Mechanics;

/// <summary>The rows that open the mechanics' settings, and those that mirror a curtain.</summary>
sealed class MechanicMenuRows(
    IUndoManager history,
    ContainerBlockerWindow blockerWindow,
    SetupSlidingDoorWindow doorWindow,
    ContainerPairLockWindow lockWindow,
    ContainerPairRopeWidget ropeWindow,
    BombColorFeatureWindow bombWindow
) : IMenuRows
{
    public IEnumerable<MenuRow> Rows =>
        [
            .. ContainerRows(MenuKind.Object, 10),
            Opens(MenuKind.Object, 40, "Setup Bomb", bombWindow),
            .. ContainerRows(MenuKind.Selection, 550),
            MirrorsCurtain(500, "Mirror X", new(-1, 1)),
            MirrorsCurtain(510, "Mirror Y", new(1, -1)),
        ];

    MenuRow[] ContainerRows(MenuKind menu, int order) =>
        [
            Opens(menu, order, "ContainerBlock", blockerWindow),
            Opens(menu, order + 1, "Setup SlidingDoors", doorWindow),
            Opens(menu, order + 2, "Setup Blocker Lock", lockWindow, static blocker =>
                blocker.Skin == ContainerPairBlockerSkin.KeyLock
            ),
            Opens(menu, order + 2, "Setup Blocker Ropes", ropeWindow, static blocker =>
                blocker.Skin == ContainerPairBlockerSkin.CutRope
            ),
        ];

    /// <param name="fits">A test that all the features must pass.</param>
    static MenuRow Opens<T>(
        MenuKind kind,
        int order,
        string label,
        FeatureEditorWindow<T> window,
        Predicate<T>? fits = null
    )
        where T : ILevelRecord =>
        new(kind, order, label, menu => window.Show(menu.Features<T>()))
        {
            When = menu => menu.Features<T>() is [_, ..] features && (fits == null || features.TrueForAll(fits)),
            InGeneratorMode = true,
        };

    MenuRow MirrorsCurtain(int order, string label, Vector2 signs) =>
        MenuRow.For<CurtainData>(MenuKind.Object, order, label, (curtain, _) =>
            history.AddAction(new CreateCurtainUndo(curtain.Layer, curtain.Position * signs, curtain.Size))
        );
}
