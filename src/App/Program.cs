return Engine.Desktop.DesktopGame.RunAlone("Loopline", GameInstaller.Install, Game.Art.LogoArt.AppIcon);
